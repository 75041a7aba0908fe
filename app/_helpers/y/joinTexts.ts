import y from "./index";
import * as richText from "./richText";

Object.assign(y, richText);
ZELTO.richText = richText.richText;

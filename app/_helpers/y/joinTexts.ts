import y from "./index";
import * as people from "./people";
import * as richText from "./richText";
import { followLinks } from "./richText/followLinks";

Object.assign(y, richText, people);
ZELTO.richText = richText.richText;
followLinks();

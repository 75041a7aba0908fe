import { CategoryToggle } from "app/_components/Menu/Helpers/CategoryStyledComponents";
import styled from "app/theme/styled";

/** What a row says. The whole row opens the dialog. */
export const EditorButton = styled(CategoryToggle)({ paddingRight: 10 });

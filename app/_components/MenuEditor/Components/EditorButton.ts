import { CategoryToggle } from "app/_components/Menu/Helpers/CategoryStyledComponents";
import styled from "app/theme/styled";

/** The text of a row. A press anywhere on the row opens the dialog. */
export const EditorButton = styled(CategoryToggle)({ paddingRight: 10 });

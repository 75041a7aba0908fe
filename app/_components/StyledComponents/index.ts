export { InfoContainerStyle, InnerInfoContainer } from "./InfoContainer";
export { Masonry } from "./Masonry";
export { StyledSubHeader } from "./StyledSubHeader";

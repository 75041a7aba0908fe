export { Masonry } from "./Masonry";
export { StyledSubHeader } from "./StyledSubHeader";

export { AddMyTrainingModalBody } from "./AddMyTrainingModalBody";
export { DefaultFilters } from "./DefaultFilters";
export { TrainingBodyIconButton, TrainingBodyIconLabel } from "./InfoLine";
export {
  CoursesListItem,
  LearnersListItem,
  LessonDetailsList,
  TrainingContactButton,
  TrainingMoreButton,
} from "./ListRows";
export { AdvancedProfileAttributeFilters, ProfileAttributeModalBody } from "./ProfileAttributes";
export { HeaderCountItem, OverallTrainingProgressBar, TrainingProgressBar } from "./Progress";

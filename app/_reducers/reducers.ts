import { combineReducers } from "redux";
import { appSettingsReducer } from "./appSettingsReducer";
import { autoSuggestReducer } from "./autoSuggestReducer";
import { chatMembersReducer } from "./chatMembersReducer";
import { chatReducer } from "./chatReducer";
import { formBuilderReducer } from "./formBuilderReducer";
import { loginReducer } from "./loginReducer";
import { loopTicketingDashboardReducer } from "./loopTicketingDashboardReducer";
import { loopTrainingDashboardReducer } from "./loopTrainingDashboardReducer";
import { menuEditorReducer } from "./menuEditorReducer";
import { menuReducer } from "./menuReducer";
import { modalReducer } from "./modalReducer";
import { myTeamDashboardReducer } from "./myTeamDashboardReducer";
import { myTrainingReducer } from "./myTrainingReducer";
import { notificationsReducer } from "./notificationsReducer";
import { onlineMembersReducer } from "./onlineMembersReducer";
import { platformReducer } from "./platformReducer";
import { roomCreatorReducer } from "./roomCreatorReducer";
import { searchReducer } from "./searchReducer";
import { supportRequestReducer } from "./supportRequestReducer";
import { trainingDashboardReducer } from "./trainingDashboardReducer";
import { trainingPermissionsReducer } from "./trainingPermissionsReducer";
import { userSettingsReducer } from "./userSettingsReducer";
import { websocketReducer } from "./websocketReducer";

/** One slice a feature. Two keys end in "Reducer" in the state itself. */
const rootReducer = combineReducers({
  appSettings: appSettingsReducer,
  loginSettings: loginReducer,
  onlineMembersReducer,
  websocket: websocketReducer,
  chatReducer,
  chatMembers: chatMembersReducer,
  modals: modalReducer,
  myTeamDashboard: myTeamDashboardReducer,
  autoSuggest: autoSuggestReducer,
  trainingPermissionsDashboard: trainingPermissionsReducer,
  myTrainingDashboard: myTrainingReducer,
  loopTrainingDashboard: loopTrainingDashboardReducer,
  trainingDashboard: trainingDashboardReducer,
  loopTicketingDashboard: loopTicketingDashboardReducer,
  platform: platformReducer,
  roomCreator: roomCreatorReducer,
  forms: formBuilderReducer,
  supportRequest: supportRequestReducer,
  search: searchReducer,
  menu: menuReducer,
  notifications: notificationsReducer,
  userSettings: userSettingsReducer,
  menuEditor: menuEditorReducer,
});

export default rootReducer;

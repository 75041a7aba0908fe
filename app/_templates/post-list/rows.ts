import { registerTemplates } from "app/_helpers/render";
import defaultListItemTemplate from "app/_templates/post-list/defaultListItemTemplate.html?raw";
import eventListItemTemplate from "app/_templates/post-list/eventListItemTemplate.html?raw";
import hashSearch from "app/_templates/post-list/hashSearchListItemTemplate.html?raw";
import loopListItemTemplate from "app/_templates/post-list/loopListItemTemplate.html?raw";
import loopsItemTemplate from "app/_templates/post-list/loopsItemTemplate.html?raw";
import notificationAllUpdatesWrapTemplate from "app/_templates/post-list/notificationAllUpdatesWrapTemplate.html?raw";
import notificationDetailTemplate from "app/_templates/post-list/notificationDetailTemplate.html?raw";
import notificationListItemTemplate from "app/_templates/post-list/notificationListItemTemplate.html?raw";
import listingTemplate from "app/_templates/post-list/pocket_listingListItemTemplate.html?raw";
import policyListItemTemplate from "app/_templates/post-list/policyListItemTemplate.html?raw";
import profileListItemTemplate from "app/_templates/post-list/profileListItemTemplate.html?raw";
import realtimeLoopListItemTemplate from "app/_templates/post-list/realtimeLoopListItemTemplate.html?raw";
import taskListItemTemplate from "app/_templates/post-list/taskListItemTemplate.html?raw";
import ticketListItemTemplate from "app/_templates/post-list/ticketListItemTemplate.html?raw";
import trainingListItemTemplate from "app/_templates/post-list/trainingListItemTemplate.html?raw";

/** The rows of the list, by kind of record. */
registerTemplates({
  defaultListItemTemplate,
  eventListItemTemplate,
  hashSearch,
  loopListItemTemplate,
  loopsListItemTemplate: loopsItemTemplate,
  notificationAllUpdatesWrapTemplate,
  notificationDetailTemplate,
  notificationListItemTemplate,
  pocket_listingListItemTemplate: listingTemplate,
  pocketListItemTemplate: listingTemplate,
  policyListItemTemplate,
  profileListItemTemplate,
  realtimeLoopListItemTemplate,
  taskListItemTemplate,
  ticketListItemTemplate,
  helpListItemTemplate: ticketListItemTemplate,
  trainingListItemTemplate,
});

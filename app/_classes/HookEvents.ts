import type { Loop } from "app/_models/Loop";
import type { RouteHandlers } from "app/router/routes";
import type { ListAnswer } from "app/types/lists";
import type { Atom } from "app/types/posts";
import type { EventHandler, EventMap, Events } from "backbone";

type Id = number | string;

/**
 * The events of the event bus: their whole names with their values. Listeners get the suffix before the values:
 * "fetched:post" brings "post". The client hears some of them itself; all of them are there for plug-in code.
 */
export interface HookEvents {
  // The start
  /** The first address is drawn. */
  "enter:finishedRun": [];
  /** The code of the plug-ins has run, before the first route. */
  "pluginsLoaded:": [];

  // Menu, panes and lists
  /** The older menu has its entries, in `ZELTO.navItems`. */
  "render:leftNav": [];
  "navInit:tweens": [];
  "navExpand:tweens": [];
  "navCollapse:tweens": [];
  "render:home": [];
  /** A page of the post list has arrived: "pageLoad-12" for room 12, "pageLoad-drafts" for a list that is no room. */
  [page: `postList:pageLoad-${string}`]: [answer: ListAnswer];
  /** The rows of the first page are drawn. */
  "listPageLoaded:first": [];
  /** The rows of a later page are drawn; those of page 0 have the route as their suffix. */
  [page: `listPageLoaded:${number}`]: [];

  // Rooms
  /** A room was drawn and has its tabs. */
  "loopView:render": [id: Id, room: Loop];
  "loopViewModal:started": [];
  "MainCalendarView:loaded": [roomId: Id];

  // The post page
  /** A post is drawn for the first time, perhaps only with the data of its row. */
  "render1st:post": [];
  /** A post is drawn with all data from the service. */
  "fetched:post": [];
  "modalView:opened": [];
  "modalView:closed": [];
  "liked:object": [like: { id: Id; type: "posts" | "comments"; liked_by_me: unknown; likes_total: unknown }];
  "adminPanel:opened": [];
  "viewerInput:checkboxClicked": [];
  "viewerInput:eventAttendanceClicked": [];
  "viewerInput:eventAddToCal": [];
  "viewerInput:notAttending": [];

  // Comments
  "postView:editComment": [];
  "postView:commentReset": [];
  /** Somebody presses the button to publish a comment, which may be blank. */
  "beforePublish:comment": [];
  "publish:comment": [];
  /** The service has saved a new or changed comment, or removed one. */
  "change:comment": [];

  // The post editor
  "create:create": [];
  "postEdit:render": [formId: Id | undefined];
  "postEdit:reset": [];
  "postEdit:closed": [];
  "postEdit:saving": [id: Id | undefined, isPublished: boolean];
  /** The service has saved the draft. */
  "postEdit:saveCalled": [id: Id | undefined];
  "postEdit:fetchedPost": [id: Id];
  "postEdit:publish": [id: Id];
  "atomList:redraw": [atoms: object[]];
  "atomUploaded:finished": [files: Atom[]];

  // Search
  /** The search tray opens, or shows another form. */
  "search:render": [formId?: Id];
  "preSearch:search": [];
  "searchAuto:search": [query: string];
  "searchComplete:search": [query: string];
  "searchQSet:searchResults": [parameters: string];
  "searchQCleared:searchResults": [];

  // Invitations, settings and tours
  "invitePage:loaded": [];
  "inviteMembers:appendingInput": [];
  "inviteMembers:inviteValid": [];
  "inviteMembers:inviteSent": [];
  "emailSettings:loaded": [];
  "tutorialPages:started": [];
  "vexTutorials:closed": [];
  "scrolled:toEl": [];
}

/** Events whose suffix is the name of the current route: "enter:home", "leave:chatPage". */
export interface RouteEvents {
  leave: [];
  enter: [];
  /** The home page was drawn. It is also shown beside lists without information of their own. */
  render: [];
  listHeaderLoaded: [];
  pluginsLoaded: [];
  /** A post is published during a tour. */
  "tutorials:creatingPost": [];
}

/** An alias is an address that shows another one's screen, such as a plug-in's. */
type Route = keyof RouteHandlers | "routeAlias";

export type EventName = keyof HookEvents | `${keyof RouteEvents}:${Route}` | "all";

/** One name, or several with blanks between them. The error for a wrong name lists the right ones. */
type Known<Names extends string> = Names extends EventName ? Names : Names extends Several<Names> ? Names : EventName;

type Several<Names> = Names extends `${infer First} ${infer Others}`
  ? `${First & EventName} ${Several<Others>}`
  : Names & EventName;

type Listener<Names> = (
  ...values: Names extends keyof HookEvents ? [suffix: string, ...HookEvents[Names]] : never[]
) => void;

type Suffix<Text> = Text extends `${infer Page extends number}` ? Page : Text;

/** "fetched:post" is triggered by "fetched" and "post". */
type Call<Event> = Event extends keyof HookEvents & `${infer First}:${infer Last}`
  ? [name: First, suffix: Suffix<Last>, ...HookEvents[Event]]
  : never;

type Listen = <Names extends string>(names: Known<Names>, listener: Listener<Names>) => void;

/**
 * A name that is not listed does not compile. The bus itself takes any name, because plug-in code has events of its
 * own.
 */
export interface HookBus extends Omit<Events, "on" | "once" | "trigger"> {
  on: Listen;
  once: Listen;
  trigger(...call: Call<keyof HookEvents> | [name: keyof RouteEvents]): void;
  lastRoute: string;
  route(name: string): void;
  _bbTrigger: Events["trigger"];
}

/** How screens listen: to the event bus by the names above, to all other objects by any name. */
export interface ListenTo<Self> {
  <Source, Names extends string>(
    source: Source,
    names: Source extends HookBus ? Known<Names> : Names,
    listener: Source extends HookBus ? Listener<Names> : EventHandler,
  ): Self;
  (source: unknown, listeners: EventMap): Self;
}

import { history } from "app/_helpers/DataLayerOverride";
import { startsAnew } from "app/_helpers/DomLibrarySetup/requests";
import { tellFailure } from "app/_helpers/tellFailure";
import { t } from "app/_helpers/translator";
import { whileHere } from "app/_helpers/visit";
import { errorMsg } from "app/_helpers/y/feedback";
import type { RouteHandlers } from "app/router/routes";
import type { Person } from "app/types/people";
import jQuery from "jquery";

type Id = number | string;

/** Lists the members beside a profile whose address was the first one of the page. */
function listMembers(): void {
  const { appRouter, forms, searchView } = ZELTO;
  appRouter.navigate(`/search?q=&form_id_i=${forms.formIdOfType("profile")}`, { trigger: true, replace: true });
  searchView.closeTray();
}

function display(member: Id): void {
  ZELTO.profiles.displayMember(member);
  // The loader starts only now: giving up the profile that was shown before ends it.
  ZELTO.tweens.infoLoading();
}

function show(member: Id, isFirst: boolean): void {
  if (isFirst) listMembers();
  const { fragment } = history;
  setTimeout(() => {
    if (history.fragment === fragment) ZELTO.appRouter.navigate(`/members/${member}/profiles`, { replace: true });
  }, 150);
  display(member);
}

function findByAlias(alias: string, isFirst: boolean): void {
  const { appRouter, tweens } = ZELTO;
  // The screen stays as it was. A page that began with this address has none yet, and gets the home list.
  const giveUp = () => {
    tweens.doneInfoLoading();
    appRouter.navigate("/", { replace: true, trigger: isFirst });
  };
  tweens.infoLoading();
  jQuery.ajax({
    signal: whileHere(),
    url: "/profiles",
    data: { alias },
    dataType: "json",
    success: ({ profiles: [found] }: { profiles: Person[] }) => {
      if (found) {
        show(found.user_id, isFirst);
        return;
      }
      giveUp();
      errorMsg(t("err_alias", { name: alias }), 10_000);
    },
    error: (request) => {
      if (startsAnew(request.status)) return;
      giveUp();
      tellFailure(request);
    },
  });
}

function showMember(named: string | null): void {
  const { appRouter, profiles, store } = ZELTO;
  const { initial } = appRouter;
  const member = Number(named);
  if (member > 0) {
    if (initial) show(member, initial);
    else display(member);
    return;
  }
  const alias = appRouter.getParameterByName("alias");
  const known = alias && profiles.findWhere({ user_alias: alias })?.id;
  if (alias && !known) findByAlias(alias, initial);
  else show((known || store.getState().userSettings.user_id) ?? 0, initial);
}

export const members: RouteHandlers = { memberProfile: showMember };

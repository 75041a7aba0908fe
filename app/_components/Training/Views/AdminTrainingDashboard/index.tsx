/*
 * Shows the training of the whole app: total figures at the top, and below them a tab of courses
 * and a tab of learners that share one set of filters. The outer component loads the courses
 * without filters and draws Dashboard once they have come. From then on useTrainingFilters decides
 * when a list is loaded, and the active tab decides which request is sent. The answers go through
 * the store, where the row components read them, and scrolling near the end asks for a further
 * page with the filters of the shown list.
 */
import {
  getAdminCourses,
  getAdminLearners,
  getMoreCourses,
  getMoreLearners,
} from "app/_actions/trainingDashboardActions";
import { mailReport } from "app/_actions/trainingReport";
import Icon from "app/_components/elements/Icon";
import Loader from "app/_components/elements/Loader";
import Tabs from "app/_components/FormElements/Tabs";
import EmptyLine from "app/_components/Lists/EmptyLine";
import LoadFailed from "app/_components/Lists/LoadFailed";
import { useSetUp } from "app/_helpers/hooks";
import { t } from "app/_helpers/translator";
import { useAppDispatch, useAppSelector } from "app/_reducers/store";
import { useState } from "react";
import { FetchingMore } from "../../Components/FetchingMore";
import { Scroller } from "../../Components/Scroller";
import {
  AdvancedProfileAttributeFilters,
  DefaultFilters,
  HeaderCountItem,
  TrainingBodyIconButton,
  TrainingBodyIconLabel,
} from "../../Components/TrainingDashBoardComponents";
import { useReportDialog } from "../../Hooks/useReportDialog";
import { useTrainingFilters } from "../../Hooks/useTrainingFilters";
import CourseRows from "./CourseRows";
import LearnerRows from "./LearnerRows";
import "app/_css/training/admin-dashboard.css";

type Tab = "courses" | "learners";

/** The training of the whole app: its courses, and its learners. */
export default function AdminTrainingDashboard() {
  const dispatch = useAppDispatch();
  // This request carries no filters, which is what useTrainingFilters takes for granted about the
  // first list.
  const isSetUp = useSetUp(() => getAdminCourses());
  const { loading, initialLoad, refusal } = useAppSelector((state) => state.trainingDashboard);
  if (!isSetUp) return null;
  // Whenever this flag is set, Dashboard is unmounted and loses its tab, filters and typed text.
  // Loads within the dashboard therefore have a flag of their own, bodyLoader.
  if (loading) return <Loader loading />;
  // Must follow the check for loading: initialLoad counts as a failure only when no load is
  // running.
  if (initialLoad) return <LoadFailed retry={() => dispatch(getAdminCourses())} refusal={refusal} />;
  return <Dashboard />;
}

function Dashboard() {
  const dispatch = useAppDispatch();
  const dashboard = useAppSelector((state) => state.trainingDashboard);
  const { totalCourses, totalLessons, totalLearners, adminTab, learnersTab, bodyLoader, offset, fetchingMore, done } =
    dashboard;
  const [activeTab, setActiveTab] = useState<Tab>("courses");

  const { filters, isAsking, isMissing, ask, defaultFilters, profileFilters } = useTrainingFilters<Tab>({
    isLoading: bodyLoader,
    list: activeTab,
    // The tab has to come as an argument. switchTabs asks in the same turn in which it sets
    // activeTab, so activeTab still names the former tab at that moment.
    load: (wanted, tab) => dispatch(tab === "learners" ? getAdminLearners(wanted) : getAdminCourses(wanted)),
  });
  const switchTabs = (tab: Tab) => {
    setActiveTab(tab);
    // Clears the search and the choice but leaves out advFilterAttrs, so profile filters set for
    // the learners are kept when the courses load, although that tab does not show them.
    ask({ q: "", activeFilter: "all" }, tab);
  };
  const isCourses = activeTab === "courses";
  // Also handed to getMoreCourses below, where the learners use the offset from the store.
  const courses = Object.keys(adminTab.progress_per_course).length;
  const rows = isCourses ? courses : learnersTab.progress_per_learner.length;
  const loadMore = () => {
    // While an answer is awaited, the filters are already the new ones but the rows still belong
    // to the former list, so a further page would not fit them. After a refusal without a former
    // list there is nothing to continue.
    if (isAsking || isMissing) return;
    if (isCourses) dispatch(getMoreCourses(filters, courses));
    else if (!done) dispatch(getMoreLearners(filters, offset));
  };
  // Of the filters, only the completeness goes into the report; the search text and the profile
  // filters are not passed on. The address field starts empty and later shows what was typed last.
  const openReport = useReportDialog("", (email) =>
    mailReport({ of: "training", email, completeness: filters.activeFilter }),
  );

  // The rows are left out while asking so that Scroller notices a new list of the same length. A
  // change from 30 rows to 30 would not run its effect, but 30, then 0, then 30 does, and a list
  // too short to scroll still gets its next page.
  return (
    <Scroller className="training-admin" rows={isAsking ? undefined : rows} onEnd={loadMore}>
      <h1 className="onlyHeard">{t("training_dashboard")}</h1>
      <div className="training-header">
        <HeaderCountItem
          icon={<Icon name="book-open" />}
          count={totalCourses}
          label={t("course_smart_count", totalCourses)}
        />
        <HeaderCountItem
          icon={<Icon name="graduation-cap" />}
          count={totalLessons}
          label={t("lesson_smart_count", totalLessons)}
        />
        <HeaderCountItem
          icon={<Icon name="users" />}
          count={totalLearners}
          label={t("learners_smart_count", totalLearners)}
        />
      </div>
      <section className="training-tabs s--shadow s--rounded">
        <Tabs
          label={t("training")}
          tabs={[
            { key: "courses", label: t("courses") },
            { key: "learners", label: t("learners") },
          ]}
          active={activeTab}
          onChange={switchTabs}
        >
          <div className="s-content">
            <DefaultFilters {...defaultFilters} />
            {!isCourses && <AdvancedProfileAttributeFilters {...profileFilters} />}
            <div className="s-info">
              {isCourses ? (
                <TrainingBodyIconLabel
                  icon={<Icon name="book-open" />}
                  count={totalCourses}
                  label={t("course_smart_count", totalCourses)}
                />
              ) : (
                <>
                  <TrainingBodyIconLabel
                    icon={<Icon name="users" />}
                    count={totalLearners}
                    label={t("learners_smart_count", totalLearners)}
                  />
                  <TrainingBodyIconButton
                    icon={<Icon name="file-excel" />}
                    label={t("xls")}
                    clickHandler={openReport}
                  />
                </>
              )}
            </div>
            <Loader loading={bodyLoader}>
              {isMissing && <LoadFailed retry={() => ask()}>{t("no_list_content")}</LoadFailed>}
              {rows === 0 && !isMissing && <EmptyLine />}
              {isCourses ? <CourseRows /> : <LearnerRows />}
            </Loader>
            <FetchingMore isFetching={fetchingMore && (isCourses || !done)} />
          </div>
        </Tabs>
      </section>
    </Scroller>
  );
}

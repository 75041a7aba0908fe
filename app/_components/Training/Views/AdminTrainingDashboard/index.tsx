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
import LoadFailed from "app/_components/Lists/LoadFailed";
import { useSetUp } from "app/_helpers/hooks";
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
import { queryOf, type TrainingFilters, useTrainingFilters } from "../../Hooks/useTrainingFilters";
import CourseRows from "./CourseRows";
import LearnerRows from "./LearnerRows";
import "app/_css/training/admin-dashboard.css";

type Tab = "courses" | "learners";

/** The training of the whole app: its courses, and its learners. */
export default function AdminTrainingDashboard() {
  const dispatch = useAppDispatch();
  const isSetUp = useSetUp(() => getAdminCourses());
  const { loading, initialLoad } = useAppSelector((state) => state.trainingDashboard);
  if (!isSetUp) return null;
  if (loading) return <Loader loading />;
  if (initialLoad) return <LoadFailed retry={() => dispatch(getAdminCourses())} />;
  return <Dashboard />;
}

function Dashboard() {
  const t = (key: string, smart_count = 0) => ZELTO.___.t(key, { smart_count });
  const dispatch = useAppDispatch();
  const dashboard = useAppSelector((state) => state.trainingDashboard);
  const { totalCourses, totalLessons, totalLearners, adminTab, bodyLoader, offset, fetchingMore, done } = dashboard;
  const [activeTab, setActiveTab] = useState<Tab>("courses");

  const load = (tab: Tab, filters: TrainingFilters) => {
    const { q, activeFilter } = filters;
    if (tab === "learners") dispatch(getAdminLearners(queryOf(filters), activeFilter));
    else dispatch(getAdminCourses(encodeURIComponent(q), activeFilter));
  };
  const { filters, change, defaultFilters, profileFilters } = useTrainingFilters({
    isLoading: bodyLoader,
    load: (changed) => load(activeTab, changed),
  });
  const switchTabs = (tab: Tab) => {
    setActiveTab(tab);
    load(tab, change({ q: "", activeFilter: "all" }));
  };
  const loadMore = () => {
    if (done || bodyLoader) return;
    const held = Object.keys(adminTab.progress_per_course).length;
    if (activeTab === "learners") dispatch(getMoreLearners(queryOf(filters), filters.activeFilter, offset));
    else dispatch(getMoreCourses(queryOf(filters), filters.activeFilter, held));
  };
  const openReport = useReportDialog("", (email) =>
    mailReport({ of: "training", email, completeness: filters.activeFilter }),
  );

  return (
    <Scroller className="training-admin" onEnd={loadMore}>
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
            {activeTab === "learners" && <AdvancedProfileAttributeFilters {...profileFilters} />}
            <div className="s-info">
              {activeTab === "courses" ? (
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
            <Loader loading={bodyLoader}>{activeTab === "courses" ? <CourseRows /> : <LearnerRows />}</Loader>
            <FetchingMore isFetching={fetchingMore && !done} />
          </div>
        </Tabs>
      </section>
    </Scroller>
  );
}

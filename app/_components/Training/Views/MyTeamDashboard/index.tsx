/*
 * Shows a member how the people below them get on with their training, or a short note if nobody
 * reports to them. `Team` starts the first load and waits for it, then `Dashboard` draws one
 * `ReportRow` for each report in the store. New filters load the list again through
 * `getMyTeamInfo`, while reaching the end of the scroller asks `getMoreReports` for further rows.
 * The same filters also decide what the mailed report covers.
 */
import { getMoreReports, getMyTeamInfo } from "app/_actions/myTeamDashboardActions";
import { mailReport } from "app/_actions/trainingReport";
import Icon from "app/_components/elements/Icon";
import Loader from "app/_components/elements/Loader";
import EmptyLine from "app/_components/Lists/EmptyLine";
import LoadFailed from "app/_components/Lists/LoadFailed";
import Section from "app/_components/ManagementDashboards/Components/Section";
import { useSetUp } from "app/_helpers/hooks";
import { t } from "app/_helpers/translator";
import { useAppDispatch, useAppSelector } from "app/_reducers/store";
import { Scroller } from "../../Components/Scroller";
import {
  AdvancedProfileAttributeFilters,
  DefaultFilters,
  TrainingBodyIconButton,
  TrainingBodyIconLabel,
} from "../../Components/TrainingDashBoardComponents";
import { useReportDialog } from "../../Hooks/useReportDialog";
import { useTrainingFilters } from "../../Hooks/useTrainingFilters";
import ReportRow from "./ReportRow";
import "app/_css/training/own-dashboards.css";

/** The progress of the people who report to the member. The service refuses members without a team. */
export default function MyTeamDashboard() {
  // `Team` is a component of its own so that its hooks, and with them the first request, run only
  // for members who have reports.
  return ZELTO.direct_report ? <Team /> : <Nobody />;
}

const Nobody = () => (
  <div className="training-team">
    <Section head={t("my_team_training_progress_dash")} isWhole className="myteam-training-dashboard-body">
      <EmptyLine>{t("nobody_reports")}</EmptyLine>
    </Section>
  </div>
);

function Team() {
  const isSetUp = useSetUp(() => getMyTeamInfo());
  const loading = useAppSelector((state) => state.myTeamDashboard.loading);
  // `loading` is looked at only once `useSetUp` says true; until then nothing is drawn, neither
  // loader nor dashboard.
  if (!isSetUp) return null;
  return loading ? <Loader loading /> : <Dashboard />;
}

function Dashboard() {
  const dispatch = useAppDispatch();
  const { email = "" } = useAppSelector((state) => state.userSettings);
  const { bodyLoader, training } = useAppSelector((state) => state.myTeamDashboard);
  const { total_learners_in_list, progress_per_learner } = training;
  // The store keeps the reports as a map. The length of this list is the number loaded so far, and
  // `loadMore` passes it on: with 20 rows on the page, `getMoreReports` gets 20.
  const reports = Object.values(progress_per_learner);

  const { filters, isAsking, defaultFilters, profileFilters } = useTrainingFilters({
    isLoading: bodyLoader,
    load: (changed) => dispatch(getMyTeamInfo(changed)),
  });
  const loadMore = () => {
    // While the filters are being asked for, the rows may still belong to the previous ones, so
    // their number would not fit the new list.
    if (!isAsking) dispatch(getMoreReports(reports.length, filters));
  };
  // Of the filters only `activeFilter` goes into the request for the mail.
  const openReport = useReportDialog(email, (address) =>
    mailReport({ of: "direct_reports", email: address, completeness: filters.activeFilter }),
  );

  // A missing total with no load under way means that no list has come. A total of 0 is a real
  // answer and goes on to the dashboard.
  if (total_learners_in_list === undefined && !bodyLoader) {
    return <LoadFailed retry={() => dispatch(getMyTeamInfo())} />;
  }
  const count = total_learners_in_list ?? 0;
  return (
    <div className="training-team">
      <Section head={t("my_team_training_progress_dash")} isWhole className="myteam-training-dashboard-body">
        <Scroller className="s-content" margin={1} rows={isAsking ? undefined : reports.length} onEnd={loadMore}>
          <DefaultFilters {...defaultFilters} />
          <AdvancedProfileAttributeFilters {...profileFilters} />
          <div className="s-info">
            <TrainingBodyIconLabel
              icon={<Icon name="users" />}
              count={count}
              label={t("learners_smart_count", { smart_count: count })}
            />
            <TrainingBodyIconButton icon={<Icon name="file-excel" />} label={t("xls")} clickHandler={openReport} />
          </div>
          <Loader loading={bodyLoader}>
            <ul className="s-listing">
              {reports.map((report) => (
                <ReportRow key={report.user_id} report={report} />
              ))}
            </ul>
          </Loader>
        </Scroller>
      </Section>
    </div>
  );
}

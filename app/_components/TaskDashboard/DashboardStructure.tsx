import MoreButton from "app/_components/Buttons/MoreButton";
import SectionTabs from "app/_components/DashboardElements/SectionTabs";
import Icon from "app/_components/elements/Icon";
import HeaderBar from "app/_components/RightPanelElements/HeaderBar";
import { t } from "app/_helpers/translator";
import styled from "app/theme/styled";
import FilterSort from "./Components/FilterSort";
import MemberList from "./Components/MemberList";
import TaskList from "./Components/TaskList";
import { useTaskDashboardContext } from "./Context";
import { dashboardTabs } from "./Utils/tabs";

const Screen = styled.div({ display: "flex", flexDirection: "column", height: "100%", background: "var(--paper)" });
const Scroller = styled.div({ flex: 1, minHeight: 0, overflow: "hidden scroll" });

const Content = styled.div<{ $isNarrow: boolean }>(({ $isNarrow }) => ({ padding: $isNarrow ? 16 : 20 }));

const TabDescription = styled.p({
  margin: 0,
  padding: "var(--space-2) var(--space-3)",
  borderRadius: "var(--radius)",
  background: "var(--ground)",
  color: "var(--text-soft)",
  fontSize: 13,
});

export default function DashboardStructure() {
  const { currentTab, setCurrentTab, opening, isNarrow } = useTaskDashboardContext();
  const title = t("task_dashboard");
  const tabs = dashboardTabs.map(({ key, phrase, icon }) => ({ key, icon, label: t(phrase) }));
  return (
    <Screen>
      <HeaderBar title={title} icon={<Icon name="list-check" />} styles={{ minWidth: 0 }}>
        {isNarrow && (
          <MoreButton
            icon="bars"
            items={tabs.map(({ key, icon, label }) => ({ label, icon, onClick: () => setCurrentTab(key) }))}
          />
        )}
      </HeaderBar>
      <Scroller>
        <SectionTabs label={title} tabs={tabs} active={currentTab} onChange={setCurrentTab} hideTabs={isNarrow}>
          <Content $isNarrow={isNarrow}>
            <TabDescription>{dashboardTabs.find(({ key }) => key === currentTab)?.description}</TabDescription>
            <FilterSort key={opening} />
            {currentTab === "myTeamsTasksMembers" ? <MemberList /> : <TaskList tab={currentTab} />}
          </Content>
        </SectionTabs>
      </Scroller>
    </Screen>
  );
}

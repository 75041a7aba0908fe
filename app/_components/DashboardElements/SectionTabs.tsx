import Tabs from "app/_components/FormElements/Tabs";
import styled from "app/theme/styled";
import type { ComponentProps, ReactNode } from "react";

/** The chosen tab and the section below it look like one sheet of paper. */
const Section = styled.section({
  "> [role=tablist]": {
    alignItems: "flex-end",
    flexWrap: "wrap",
    minHeight: 38,
    padding: "var(--space-2) 20px 0",
    border: 0,
    background: "#ccc",
  },
  "> [role=tablist] > [role=tab]": {
    minHeight: 30,
    border: "1px solid #ccc",
    borderBottom: 0,
    borderRadius: "4px 4px 0 0",
    background: "#ebebeb",
    fontSize: 13,
    "&[aria-selected=true]": { background: "var(--paper)", color: "#444" },
  },
});

interface Props<Key extends string> extends ComponentProps<typeof Tabs<Key>> {
  children: ReactNode;
}

/** The sections of a dashboard, like folders in a drawer. */
export default function SectionTabs<Key extends string>(props: Props<Key>) {
  return (
    <Section>
      <Tabs {...props} />
    </Section>
  );
}

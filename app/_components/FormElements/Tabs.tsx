/*
 * Draws a row of tabs and below it the content that the caller passes for the active one. Which
 * tab is active is the caller's to keep: clicks and arrow keys only report a key through
 * `onChange`. Tabs and panel point to each other by ids built from one common start, and the arrow
 * keys use the same ids to move the focus.
 */
import styled from "app/theme/styled";
import { type KeyboardEvent, type ReactNode, useId } from "react";

const List = styled.div({
  display: "flex",
  gap: "var(--space-1)",
  overflowX: "auto",
  borderBottom: "1px solid var(--line)",
  scrollbarWidth: "none",
});

/**
 * The transparent border already takes up its 3px, so a tab does not change its height when it is
 * chosen.
 */
const Tab = styled.button({
  flex: "none",
  minHeight: "var(--control-height)",
  padding: "0 var(--space-4)",
  border: 0,
  borderBottom: "3px solid transparent",
  background: "none",
  color: "var(--text-soft)",
  fontWeight: 600,
  cursor: "pointer",
  ":hover": { color: "var(--text)" },
  "&[aria-selected=true]": { borderColor: "var(--theme-ink-a)", color: "var(--text)" },
});

interface Props<Key extends string> {
  /** The group's name for screen readers. */
  label: string;
  /**
   * The keys must differ from each other, as they also form the elements' ids.
   */
  tabs: { key: Key; label: ReactNode }[];
  active: Key;
  onChange: (key: Key) => void;
  /** Draws the panel alone, where another control chooses between the tabs. */
  hideTabs?: boolean;
  /** The content of the chosen tab. */
  children?: ReactNode;
}

/**
 * Keys not listed here are left to the browser.
 */
const steps: Record<string, number> = { ArrowRight: 1, ArrowLeft: -1 };

/** Tabs over their panel. The keyboard reaches the chosen one; arrows lead to the others. */
export default function Tabs<Key extends string>(props: Props<Key>) {
  const { label, tabs, active, onChange, hideTabs = false, children } = props;
  const id = useId();
  const choose = (event: KeyboardEvent<HTMLElement>) => {
    const step = steps[event.key];
    if (step === undefined) return;
    const index = tabs.findIndex(({ key }) => key === active);
    // Goes round at both ends. Of three tabs, ArrowLeft on the first gives (0 - 1 + 3) % 3 = 2,
    // the last; ArrowRight on the last gives (2 + 1 + 3) % 3 = 0.
    const next = tabs[(index + step + tabs.length) % tabs.length];
    // With no tabs the remainder is NaN and nothing is found.
    if (!next) return;
    // Keeps the arrow key from also scrolling the row sideways.
    event.preventDefault();
    onChange(next.key);
    // Works before the new choice is drawn: a `tabIndex` of -1 bars the Tab key, not a call of
    // `focus`.
    document.getElementById(id + next.key)?.focus();
  };
  // With the tabs hidden, the panel gives up its role and its label, since the tab that would name
  // it is not on the page.
  return (
    <>
      {!hideTabs && (
        <List role="tablist" aria-label={label} onKeyDown={choose}>
          {tabs.map((tab) => (
            <Tab
              key={tab.key}
              id={id + tab.key}
              type="button"
              role="tab"
              aria-selected={tab.key === active}
              aria-controls={children ? `${id}panel` : undefined}
              tabIndex={tab.key === active ? 0 : -1}
              onClick={() => onChange(tab.key)}
            >
              {tab.label}
            </Tab>
          ))}
        </List>
      )}
      {children && (
        <div id={`${id}panel`} {...(!hideTabs && { role: "tabpanel", "aria-labelledby": id + active })}>
          {children}
        </div>
      )}
    </>
  );
}

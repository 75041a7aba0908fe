/*
 * Offers links to bookmarks, saved searches and featured posts below the search. It reads the
 * chosen form from the tray's shared state and disappears as soon as a form with an id other than
 * 0 is chosen. Following a link also closes the tray on narrow screens.
 */
import Icon from "app/_components/elements/Icon";
import { t } from "app/_helpers/translator";
import { hasPhoneWidth } from "app/_helpers/y/platform";
import styled from "app/theme/styled";
import { useTray } from "../useSearchTray";
import { Section } from "./Section";

const Hint = styled.p({ margin: "0 0 var(--space-2)", color: "var(--text-soft)" });

const Link = styled.a({
  display: "flex",
  gap: "var(--space-2)",
  alignItems: "center",
  width: "fit-content",
  minHeight: "var(--control-height)",
  color: "var(--theme-ink-a)",
  fontWeight: 600,
  cursor: "pointer",
});

/**
 * The path is the key of its link in the list as well, so no two entries may share one. The text
 * is a phrase for the translator, not the words that show.
 */
const links = [
  { icon: "bookmark", family: "regular", text: "bookmarks", path: "/bookmarks/0/posts" },
  { icon: "rss", family: "solid", text: "saved_searches", path: "/notifications/?type=subscribed&nav=1" },
  { icon: "star", family: "solid", text: "featured_posts", path: "/featured_posts" },
] as const;

/** Links to other places to look, as long as no kind of posts is chosen. */
export default function AdditionalInfo() {
  const { state, closeTray } = useTray();
  if (state.selectedForm.form_id !== 0) return null;
  // On phones the tray would cover the opened page.
  const leave = () => hasPhoneWidth() && closeTray();
  return (
    <Section>
      <Hint>{t("search_additional_info")}</Hint>
      {links.map(({ icon, family, text, path }) => (
        <Link key={path} className="appLink" href={path} onClick={leave}>
          <Icon name={icon} family={family} />
          {t(text)}
        </Link>
      ))}
    </Section>
  );
}

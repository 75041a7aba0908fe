/*
 * Offers the templates from which a new room can start, as cards, and passes the chosen one to
 * createFromTemplate. A press on a card goes through choose, which looks the template up by its
 * name. An empty list shows an error text in place of the cards.
 */
import Icon from "app/_components/elements/Icon";
import Container from "app/_components/FormElements/Container";
import { Masonry } from "app/_components/StyledComponents/Masonry";
import { t } from "app/_helpers/translator";
import styled from "app/theme/styled";
import type { RoomTemplate } from "app/types/rooms";
import { getTemplateIcon } from "../Utils/roomTemplates";
import { ground } from "./layout";

const Screen = styled.div({
  flex: 1,
  minHeight: 0,
  padding: "var(--space-5) 0 80px",
  overflow: "hidden auto",
  background: ground,
});

const Blurb = styled.p({
  margin: "0 auto var(--space-3)",
  padding: "0 var(--space-4)",
  color: "var(--text-soft)",
  fontSize: 16,
  textAlign: "center",
  textWrap: "balance",
});

const Name = styled.h2({ margin: 0, fontSize: 24, fontWeight: 500, overflowWrap: "anywhere" });

/**
 * The fixed height keeps the space between name and description the same, whatever the size of the
 * icon.
 */
const Picture = styled.div({
  display: "grid",
  placeItems: "center",
  height: 90,
  color: "var(--theme-ink-a)",
  fontSize: 36,
});

const Description = styled.p({
  margin: 0,
  padding: "0 var(--space-3) var(--space-2)",
  color: "var(--text-soft)",
  fontSize: 14,
  overflowWrap: "anywhere",
  textWrap: "balance",
});

/**
 * A card gets the whole template spread into its props, and the press handler on top.
 */
interface ItemProps extends RoomTemplate {
  containerAction: () => void;
}

/**
 * The icon is looked up by the name alone, so renaming a template can change its picture.
 */
function RoomTemplateItem({ name, description, containerAction }: ItemProps) {
  // The maximum width leaves room for the 10px margin on each side: on a screen 310px wide the
  // card is at most 290px, and the margins fill the other 20px.
  return (
    <Container
      role="button"
      border="top"
      styles={{ width: 300, maxWidth: "calc(100vw - 20px)", minHeight: 200, margin: 10, textAlign: "center" }}
      onClick={containerAction}
    >
      <Name>{name}</Name>
      <Picture>
        <Icon name={getTemplateIcon(name)} />
      </Picture>
      <Description>{description}</Description>
    </Container>
  );
}

interface Props {
  templates: RoomTemplate[];
  createFromTemplate: (template: RoomTemplate) => void;
}

/** A new room starts from one of these templates. Of several with the same name, all lead to the first. */
export default function RoomTemplates({ templates, createFromTemplate }: Props) {
  // An empty list counts as a failure, so drawing this before the templates have arrived would
  // show the error text too.
  if (templates.length === 0) {
    return (
      <Screen>
        <Container noShadow styles={{ maxWidth: 600, margin: "0 auto", textAlign: "center" }}>
          {"Oh no! Something went wrong... "}
        </Container>
      </Screen>
    );
  }
  // For the names A, B, A, a press on the third card finds the first entry. The check is needed
  // because find may return undefined, and createFromTemplate takes only a real template.
  const choose = (name: string) => {
    const template = templates.find((one) => one.name === name);
    if (template) createFromTemplate(template);
  };
  return (
    <Screen>
      <Blurb>{t("room_creator_type_selection_blurb")}</Blurb>
      <Masonry>
        {templates.map((template, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: names may repeat, and the list never changes.
          <RoomTemplateItem key={index} {...template} containerAction={() => choose(template.name)} />
        ))}
      </Masonry>
    </Screen>
  );
}

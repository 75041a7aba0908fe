import CircularProgress from "@mui/material/CircularProgress";
import Icon from "app/_components/elements/Icon";
import { t } from "app/_helpers/translator";
import { userAvatarElement } from "app/_helpers/y/people";
import styled from "app/theme/styled";
import type { GroupHit, MemberHit } from "app/types/lookup";
import type { HTMLAttributes, Key, MouseEventHandler, ReactNode } from "react";

// The entries of pickers: members, groups and others, as rows of the list and as tags.

const Centred = styled.div({ display: "flex", alignItems: "center", justifyContent: "center" });

/** The list's content while its first look-up runs. */
export const Loader = (
  <Centred>
    <CircularProgress size={24} aria-label="Loading" />
  </Centred>
);

export const Item = styled.span({ display: "flex", alignItems: "center", gap: "var(--space-2)", minWidth: 0 });
export const Name = styled.span({
  overflow: "hidden",
  color: "var(--text-soft)",
  fontSize: 14,
  textOverflow: "ellipsis",
});
const GroupIcon = styled.span({ flex: "none", width: 25, color: "var(--text-soft)", textAlign: "center" });

/** An entry of a picker: a hit of the look-up, or one that a caller made. */
export interface PickerEntry {
  type?: string;
  name?: string;
  label?: string;
}

/** Some members have a blank for a name: their alias tells them apart. */
export const getMemberName = ({ display_user_name, alias }: MemberHit) => display_user_name.trim() || alias;

export function getMemberItem(member: MemberHit) {
  const name = getMemberName(member);
  // The avatar writes into the record that it gets, so it gets a new one.
  const pictured = { user_avatar_src_t: member.user_avatar_src_t, display_user_name: name };
  return (
    <Item>
      {userAvatarElement(pictured, 25, 25, "selectResultImg")}
      <Name>{name}</Name>
    </Item>
  );
}

export const getGroupItem = ({ name }: Pick<GroupHit, "name">) => (
  <Item>
    <GroupIcon>
      <Icon name="users" />
    </GroupIcon>
    <Name>{name}</Name>
  </Item>
);

export const UnknownGroupItem = ({ label, name }: PickerEntry) => <Name>{label || name}</Name>;

export function getOptionItem(entry: PickerEntry): ReactNode {
  if (entry.type === "groups") return getGroupItem(entry as GroupHit);
  if (entry.type === "users") return getMemberItem(entry as MemberHit);
  return <UnknownGroupItem {...entry} />;
}

const Tag = styled.div({
  display: "flex",
  alignItems: "center",
  gap: "var(--space-1)",
  paddingLeft: "var(--space-2)",
  borderRadius: "var(--radius)",
  background: "#eceef0",
});

const Remove = styled.button({
  flex: "none",
  width: 28,
  height: 28,
  padding: 0,
  border: 0,
  background: "none",
  color: "#6b7178",
  fontSize: 20,
  lineHeight: 1,
  cursor: "pointer",
  ":hover": { color: "var(--text)" },
  "@media (pointer: coarse), (max-width: 800px)": { width: 40, height: 40 },
});

/** The control kit's attributes for the tag of a chosen entry. */
interface TagProps extends HTMLAttributes<HTMLElement> {
  disabled?: boolean;
  onDelete: MouseEventHandler;
}

export function TagItem({ disabled, onDelete, children, ...others }: TagProps) {
  const remove = t("remove");
  return (
    <Tag {...others}>
      {children}
      <Remove type="button" tabIndex={-1} title={remove} aria-label={remove} disabled={disabled} onClick={onDelete}>
        ×
      </Remove>
    </Tag>
  );
}

export type TagPropsOf = (of: { index: number }) => TagProps & { key: Key };

/** One tag for each chosen entry. `getTagProps` is the control kit's. */
export const getTagItems = <Entry extends PickerEntry>(
  entries: Entry[],
  getTagProps: TagPropsOf,
  drawEntry: (entry: Entry) => ReactNode = getOptionItem,
): ReactNode =>
  entries.map((entry, index) => {
    const { key, ...tagProps } = getTagProps({ index });
    return (
      <TagItem key={key} {...tagProps}>
        {drawEntry(entry)}
      </TagItem>
    );
  });

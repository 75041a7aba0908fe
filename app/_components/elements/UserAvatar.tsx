import styled from "app/theme/styled";
import { useAppTheme } from "app/theme/useAppTheme";

export interface AvatarUser {
  avatarSrc?: string | null;
  displayName?: string | null;
}

const Picture = styled.img({
  display: "block",
  flex: "none",
  borderRadius: "50%",
  background: "#e2e2e2",
  objectFit: "cover",
});

const Disc = styled.div({
  flex: "none",
  overflow: "hidden",
  borderRadius: "50%",
  color: "#fff",
  textAlign: "center",
  textTransform: "uppercase",
  userSelect: "none",
});

/** The first letter of every word, as it was typed. */
export const initialsOf = (name: string) =>
  name
    .split(" ")
    .map(([first = ""]) => first)
    .join("");

/** Pictures are stored in several sizes. The size is in the file's name, before the ending. */
export const pictureOfSize = (address: string, size: number, crop: boolean) =>
  address.replace(/\.[a-z]+$/i, (ending) => `_${size}${crop ? "c" : "x"}${size}${ending}`);

interface Props {
  user: AvatarUser;
  /** In pixels. */
  size: number;
  crop?: boolean;
}

/** The user's picture or initials. Screen readers ignore it, because the name is always beside it. */
export default function UserAvatar({ user, size, crop = true }: Props) {
  const { indexedBackgrounds } = useAppTheme().color;
  const displayName = user.displayName ?? "";
  if (user.avatarSrc) {
    const src = pictureOfSize(user.avatarSrc, size, crop);
    return <Picture src={src} width={size} height={size} title={displayName} alt="" />;
  }
  const initials = initialsOf(displayName);
  const colour = initials ? initials.charCodeAt(0) % indexedBackgrounds.length : 1;
  const look = { width: size, height: size, lineHeight: `${size}px`, fontSize: size / 2.5 };
  return (
    <Disc style={{ ...look, background: indexedBackgrounds[colour] }} aria-hidden>
      {initials}
    </Disc>
  );
}

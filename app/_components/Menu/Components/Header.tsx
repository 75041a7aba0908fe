/*
 * Draws the jump-to field and, in a wide window that is neither on a tablet nor in the phone app,
 * the buttons for the menu's editor and its lock. The text and its handlers go unchanged to
 * JumpToField. The lock belongs to the caller, and the button only asks for the opposite of its
 * present value.
 */
import Icon from "app/_components/elements/Icon";
import Container from "app/_components/FormElements/Container";
import { ButtonIconContainer, parentContainerStyles } from "app/_components/Menu/Helpers/HeaderStyledComponents";
import { useMedia } from "app/_helpers/hooks/useMedia";
import { t } from "app/_helpers/translator";
import { flags, TABLET } from "app/_helpers/y/platform";
import { useAppSelector } from "app/_reducers/store";
import JumpToField from "./JumpToField";

/**
 * The setter takes the wanted value and does not flip it, so callers pass the negated one
 * themselves.
 */
export interface MenuLock {
  value: boolean;
  set: (locked: boolean) => void;
}

interface Props {
  text: string;
  onType: (text: string) => void;
  onClear: () => void;
  menuLock: MenuLock;
}

/**
 * Names what a click will do and not the present state: a locked menu gives collapse. The icon
 * beside it shows the state.
 */
export const getLockTitle = (locked: boolean): string => t(locked ? "collapse" : "expand");

/** The jump-to field, and the buttons that arrange the menu. */
export default function Header({ menuLock, ...field }: Props) {
  // Until the level is known, the default matches neither of the two admitted levels, and the
  // editor's button stays hidden.
  const { admin_level = "" } = useAppSelector((state) => state.userSettings);
  const isWide = useMedia(["(min-width: 801px)"], [true], false);
  // The window's width decides, because the frame learns a moment later that a window has grown.
  const isOnDesktop = isWide && flags.device !== TABLET && !flags.isNative;
  const locked = menuLock.value;
  return (
    <Container noShadow styles={parentContainerStyles}>
      <JumpToField {...field} locked={locked} />
      {isOnDesktop && ["super", "app"].includes(admin_level) && (
        <ButtonIconContainer
          type="button"
          title={t("edit_menu")}
          onClick={() => ZELTO.appRouter.navigate("/menuEditor", { trigger: true })}
        >
          <Icon name="pen-to-square" />
        </ButtonIconContainer>
      )}
      {isOnDesktop && (
        <ButtonIconContainer type="button" title={getLockTitle(locked)} onClick={() => menuLock.set(!locked)}>
          <Icon name={locked ? "lock" : "lock-open"} />
        </ButtonIconContainer>
      )}
    </Container>
  );
}

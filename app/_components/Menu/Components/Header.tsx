import Icon from "app/_components/elements/Icon";
import Container from "app/_components/FormElements/Container";
import {
  ButtonIconContainer,
  Input,
  InputIconContainer,
  inputContainerStyles,
  parentContainerStyles,
} from "app/_components/Menu/Helpers/HeaderStyledComponents";
import { useMedia } from "app/_helpers/hooks/useMedia";
import { flags, TABLET } from "app/_helpers/y/platform";
import { useAppSelector } from "app/_reducers/store";
import { type KeyboardEvent, type Ref, useRef } from "react";
import JumpToIcon from "./JumpToIcon";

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

export const getLockTitle = (locked: boolean): string => ZELTO.___.t(locked ? "collapse" : "expand");

/** The way to everything by its name, and the buttons that arrange the menu. */
export default function Header({ text, onType, onClear, menuLock }: Props) {
  const field = useRef<HTMLInputElement>(null);
  const { admin_level = "" } = useAppSelector((state) => state.userSettings);
  const isWide = useMedia(["(min-width: 801px)"], [true], false);
  // By its width: the frame learns a moment later that a window has grown.
  const isOnDesktop = isWide && flags.device !== TABLET && !flags.isNative;
  const locked = menuLock.value;
  const clear = () => {
    onClear();
    field.current?.focus();
  };
  /** Escape empties the field first, and closes a phone's menu then. */
  const clearByKey = (event: KeyboardEvent) => {
    if (event.key !== "Escape" || !text) return;
    event.stopPropagation();
    onClear();
  };
  return (
    <Container noShadow styles={parentContainerStyles}>
      <Container noShadow styles={inputContainerStyles}>
        <InputIconContainer
          type="button"
          left
          locked={locked}
          tabIndex={-1}
          aria-hidden
          onClick={() => field.current?.focus()}
        >
          <JumpToIcon />
        </InputIconContainer>
        <Input
          ref={field as Ref<HTMLInputElement>}
          locked={locked}
          value={text}
          placeholder={ZELTO.___.t("jump_to")}
          aria-label={ZELTO.___.t("jump_to")}
          autoComplete="off"
          onChange={({ target }) => onType(target.value)}
          onKeyDown={clearByKey}
        />
        {text && (
          <InputIconContainer type="button" right title={ZELTO.___.t("clear")} onClick={clear}>
            <Icon name="xmark" />
          </InputIconContainer>
        )}
      </Container>
      {isOnDesktop && ["super", "app"].includes(admin_level) && (
        <ButtonIconContainer
          type="button"
          title={ZELTO.___.t("edit_menu")}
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

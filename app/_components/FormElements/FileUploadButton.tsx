import type { CSSObject } from "@emotion/react";
import styled from "app/theme/styled";
import type { ChangeEventHandler } from "react";
import Button from "./Button";
import Input from "./Input";

const Wrapper = styled.div<{ styles?: CSSObject }>(
  {
    position: "relative",
    width: "100%",
    borderRadius: "var(--radius)",
    ":has(:focus-visible)": { outline: "2px solid var(--theme-ink-a)", outlineOffset: 2 },
  },
  ({ styles }) => styles,
);

const overAll: CSSObject = { position: "absolute", inset: 0, width: "100%", height: "100%", margin: 0 };

interface Props {
  title: string;
  /** Gets the change event of the file field. */
  handleFileChange: ChangeEventHandler<HTMLInputElement>;
  wrapperCSS?: CSSObject;
}

/** The button is only for the eye: over it is the file field, which opens the device's chooser of pictures. */
export default function FileUploadButton({ title, handleFileChange, wrapperCSS }: Props) {
  return (
    <Wrapper styles={wrapperCSS}>
      <div inert>
        <Button type="button" title={title} styles={{ margin: 0 }} />
      </div>
      <Input
        type="file"
        name="file"
        title={title}
        hideLabel
        accept="image/*"
        handleChange={handleFileChange}
        wrapperCSS={overAll}
        inputCSS={{ ...overAll, opacity: 0, cursor: "pointer" }}
      />
    </Wrapper>
  );
}

/*
 * Offers two ways to an icon, a file or a link, and shows the latest choice in a round preview.
 * The preview is state of its own, while the choice itself goes to the caller through one of two
 * handlers. The box for the link stays hidden until its button is pressed.
 */
import Button from "app/_components/FormElements/Button";
import FileUploadButton from "app/_components/FormElements/FileUploadButton";
import Input from "app/_components/FormElements/Input";
import Label from "app/_components/FormElements/Label";
import { settings } from "app/settings";
import styled from "app/theme/styled";
import { type ChangeEvent, useState } from "react";

const Box = styled.div({
  marginBottom: 10,
  padding: "var(--space-3)",
  border: "1px solid var(--line)",
  borderRadius: "var(--radius)",
});

const Row = styled.div({ display: "flex", flexWrap: "wrap", alignItems: "center", gap: "var(--space-3)" });

const Preview = styled.div({
  flex: "none",
  width: 175,
  height: 110,
  overflow: "hidden",
  borderRadius: "50%",
  background: "var(--ground)",
  img: { display: "block", width: "100%" },
});

const Choices = styled.div({
  display: "grid",
  flex: "1 1 160px",
  gap: "var(--space-1)",
  justifyItems: "center",
  textAlign: "center",
});

/**
 * Shown while no icon is stored. It serves the preview alone and is not reported to the caller as
 * a choice.
 */
const placeholder = `${settings.contentHost}/cdn/pics/mini-app.png`;

interface Props {
  handleFileChange: (file: File) => void;
  handleUrlChange: (url: string) => void;
  /** The stored link. */
  defaultIcon?: string;
}

/** Chooses a picture, or a link to one: the latest choice counts. */
export default function MiniAppIcon({ handleFileChange, handleUrlChange, defaultIcon }: Props) {
  // defaultIcon is read on the first drawing only. MiniAppInfo relies on this: after a file was
  // chosen it passes "" here, and the preview still keeps the picture.
  const [imgUrl, setImgUrl] = useState(defaultIcon || placeholder);
  const [showUrl, setShowUrl] = useState(false);

  const takeFile = ({ target }: ChangeEvent<HTMLInputElement>) => {
    const file = target.files?.[0];
    // The list of files is empty when the member closes the file dialog without a choice; the
    // former icon then stays.
    if (!file) return;
    const reader = new FileReader();
    // Reading ends later, so the caller gets the file below before the preview changes. The result
    // is a data URL that the image can show without an upload; String() satisfies the type, which
    // also allows a buffer and null.
    reader.onload = () => setImgUrl(String(reader.result));
    reader.readAsDataURL(file);
    handleFileChange(file);
  };
  const takeUrl = ({ target: { value } }: ChangeEvent<HTMLInputElement>) => {
    // An emptied box is no choice: the preview keeps its picture, and the caller hears nothing.
    if (!value) return;
    setImgUrl(value);
    handleUrlChange(value);
  };

  return (
    <>
      <Label>MiniApp Icon</Label>
      <Box>
        <Row>
          <Preview>
            <img src={imgUrl} alt="" />
          </Preview>
          <Choices>
            <FileUploadButton title="Choose image" handleFileChange={takeFile} />
            OR
            <Button type="button" onClick={() => setShowUrl(!showUrl)} styles={{ margin: 0 }}>
              Submit a link to an image
            </Button>
          </Choices>
        </Row>
        {showUrl && (
          <Input
            title="URL"
            name="iconUrl"
            type="text"
            value={imgUrl}
            handleChange={takeUrl}
            wrapperCSS={{ marginTop: 10 }}
          />
        )}
      </Box>
    </>
  );
}

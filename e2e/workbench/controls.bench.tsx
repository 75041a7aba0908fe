/*
 * Draws form controls, avatars and loaders side by side in five panels, so that their looks and
 * their answers to a press can be tried on one page. ControlsBench puts the panels into a Masonry
 * inside ThemeProvider. Fields and Choices hold the state that their controls work on, and show
 * some of it as text in an output element. Buttons, Texts and Pictures hold no state and pass
 * fixed props. No panel shares state with another, so each can be changed or removed by itself.
 */
import ErrorBanner from "app/_components/elements/Error";
import Icon from "app/_components/elements/Icon";
import NewLoader from "app/_components/elements/NewLoader";
import NewProfileIcon from "app/_components/elements/NewProfileIcon";
import UserAvatar from "app/_components/elements/UserAvatar";
import { NewButton, NewInput } from "app/_components/FormElements";
import Badge from "app/_components/FormElements/Badge";
import Button from "app/_components/FormElements/Button";
import ButtonToggles from "app/_components/FormElements/ButtonToggles";
import CheckBoxSimple from "app/_components/FormElements/CheckBoxSimple";
import Checkbox from "app/_components/FormElements/Checkbox";
import Container from "app/_components/FormElements/Container";
import FileUploadButton from "app/_components/FormElements/FileUploadButton";
import HorizontalLine from "app/_components/FormElements/HorizontalLine";
import Input from "app/_components/FormElements/Input";
import Pre from "app/_components/FormElements/Pre";
import ReadOnlyInput from "app/_components/FormElements/ReadOnlyInput";
import RoomAvatar from "app/_components/FormElements/RoomAvatar";
import Select from "app/_components/FormElements/Select";
import TextArea from "app/_components/FormElements/TextArea";
import Toggle from "app/_components/FormElements/Toggle";
import ImagePreloader from "app/_components/ImagePreloader/ImagePreloader";
import HeaderBar from "app/_components/RightPanelElements/HeaderBar";
import { Masonry, StyledSubHeader } from "app/_components/StyledComponents";
import { useMobileDesktopMedia } from "app/_helpers/hooks";
import { ThemeProvider } from "app/theme/ThemeProvider";
import { type FormEvent, useState } from "react";

/**
 * Pictures uses displayName as the React key, so no two entries may have the same one; "Jane Doe"
 * and "jane doe" differ by case, which is enough. Pictures also takes entries 0 and 4 by position,
 * the latter for its picture, so new people belong at the end.
 */
const people = [
  { displayName: "Jane Doe" },
  { displayName: "jane doe" },
  { displayName: "Mary Ann Smith" },
  { displayName: "" },
  { displayName: "Ann Lee", avatarSrc: "/cdn/pics/members/12.png" },
];

/**
 * "Low" becomes { key: "Low", value: "low", label: "Low" }. A Select is given the value in lower
 * case, as the one named "held" does with "low"; "Low" would match no option.
 */
const options = ["Low", "Normal", "High"].map((label) => ({ key: label, value: label.toLowerCase(), label }));
/**
 * Without "as const" the type of flexWrap would widen to string, which the style property does not
 * accept.
 */
const row = { display: "flex", flexWrap: "wrap", gap: 12, alignItems: "center" } as const;

/**
 * Shows fields in a real form, so that a submit button and values set from outside can be tried
 * together. The output at the end repeats the count of submits and the name of the file.
 */
function Fields() {
  const [submitted, setSubmitted] = useState(0);
  // Typing does not change this, as the Input gets no change handler. Only the button "Change the
  // value" sets it, which shows what the field does when its caller hands it another value.
  const [given, setGiven] = useState("Quarterly report");
  // The Select "Priority" reports each choice here and gets it back as its value. The one named
  // "held" has a fixed value and no handler, so its choice has nowhere to go.
  const [chosen, setChosen] = useState("");
  // Holds the name of the first chosen file. When a change event comes with no file, the name
  // becomes an empty text, not "no file" again.
  const [file, setFile] = useState("no file");
  const submit = (event: FormEvent) => {
    // Otherwise the browser would send the form and load the page anew, and the count would begin
    // at 0 again.
    event.preventDefault();
    setSubmitted(submitted + 1);
  };
  return (
    <Container border="top">
      <form onSubmit={submit} aria-label="Request">
        <Input title="Title" name="title" value={given} required />
        <Input title="Room" name="room" placeholder="Where it belongs" msg={<small>Rooms that you administer</small>} />
        <Input title="Locked" name="locked" value="Cannot be changed" disabled />
        <Select
          label="Priority"
          name="priority"
          placeholder="Choose one"
          options={options}
          value={chosen}
          onChange={(event) => setChosen(event.target.value)}
        />
        <Select label="Held by its caller" name="held" options={options} value="low" />
        <Select label="Disabled" options={options} disabled />
        <TextArea title="Description" name="description" placeholder="What happened?" inputCSS={{ height: 90 }} />
        <Toggle title="Urgent" name="urgent" />
        <FileUploadButton
          title="Choose image"
          handleFileChange={({ target }) => setFile(target.files?.[0]?.name ?? "")}
        />
        <Button type="submit">Submit</Button>
        <Button type="button" onClick={() => setGiven("Changed by the caller")}>
          Change the value
        </Button>
        <output>
          Submitted {submitted} times with {file}
        </output>
      </form>
    </Container>
  );
}

/**
 * Shows controls that choose, each of them steered by state that is kept here: they report a
 * change, and look different only when the new state comes back to them.
 */
function Choices() {
  // ButtonToggles calls handleChange with a value to get the handler for that value, hence the
  // function that returns a function. Setting the state at once in the outer one would change it
  // while drawing.
  const [visibility, setVisibility] = useState("private");
  // Days stand in the order in which they were ticked, not in that of the week: ticking Mon after
  // Tue gives ["Tue", "Mon"], and unticking Tue then leaves ["Mon"].
  const [days, setDays] = useState(["Tue"]);
  // One value stands behind two boxes, so they are always opposite. Ticking "Keep everything"
  // reports true, which sets this to false and unticks the other box.
  const [archive, setArchive] = useState(true);
  // Raised by the onClick of the Container around all these controls, so a press that bubbles up
  // from one of them can count as well.
  const [presses, setPresses] = useState(0);
  return (
    <Container border="left" onClick={() => setPresses(presses + 1)}>
      <ButtonToggles
        items={[
          { value: "private", label: "Private" },
          { value: "public", label: "Public" },
        ]}
        active={visibility}
        handleChange={(value) => () => setVisibility(value)}
      />
      <HorizontalLine />
      <CheckBoxSimple checked={archive} label="Archive old posts by themselves" handleChange={setArchive} />
      <CheckBoxSimple checked={!archive} label="Keep everything" handleChange={(on) => setArchive(!on)} />
      <HorizontalLine />
      <Checkbox
        title="Days"
        name="days"
        options={["Mon", "Tue", "Wed"]}
        selectedOptions={days}
        handleChange={({ target: { value, checked } }) =>
          setDays(checked ? [...days, value] : days.filter((day) => day !== value))
        }
      />
      <HorizontalLine />
      <div style={row}>
        <Badge>Discussion</Badge>
        <Badge onClick={() => {}}>Can be pressed</Badge>
        <output>Panel pressed {presses} times</output>
      </div>
    </Container>
  );
}

/**
 * Shows the states of both kinds of button: plain, busy, secondary and disabled. They have no
 * handlers and stand in no form, so pressing them changes nothing in this panel. NewInput gets a
 * defaultValue and keeps what is typed to itself; its name for screen readers goes through
 * slotProps to the input element.
 */
function Buttons() {
  return (
    <Container>
      <Button title="Save changes" />
      <Button title="Saving" showLoader />
      <Button type="cancel" title="Cancel" />
      <Button type="delete" title="Delete" />
      <NewButton text="Send" />
      <div style={{ height: 10 }} />
      <NewButton text="Sending" loading />
      <div style={{ height: 10 }} />
      <NewButton text="Later" secondary />
      <div style={{ height: 10 }} />
      <NewButton text="Not yet" disabled />
      <div style={{ height: 10 }} />
      <NewInput
        name="roomName"
        defaultValue="Lunch chat"
        fullWidth
        slotProps={{ htmlInput: { "aria-label": "Name" } }}
      />
    </Container>
  );
}

/**
 * The comma after "acme" belongs to the text. Pre gets three pieces that read "docker login -u
 * acme, registry.test" when put together with nothing between them; joined by commas they would
 * read "docker login ,-u acme,, registry.test".
 */
function Texts() {
  return (
    <Container noShadow greyBackground>
      <ReadOnlyInput title="Address" name="address" value="db.acme.test" />
      <ReadOnlyInput title="Password" name="password" type="password" value="s3cret, w0rd" />
      <Pre>{["docker login ", "-u acme,", " registry.test"]}</Pre>
    </Container>
  );
}

/**
 * Draws the same people with and without a picture, then two icons with a status, of which only
 * the first is online. The fallback to {} is there because reading an array by position may give
 * undefined; it keeps the user an object if people gets shorter.
 */
function Pictures() {
  return (
    <Container>
      <div style={row}>
        {people.map((user) => (
          <UserAvatar key={user.displayName} user={user} size={40} />
        ))}
        <NewProfileIcon user={people[4] ?? {}} showOnlineStatus isOnline />
        <NewProfileIcon user={people[0] ?? {}} showOnlineStatus />
        <RoomAvatar src="pics/12.png" />
        <RoomAvatar />
        <NewLoader size={40} isRelative />
      </div>
      <HorizontalLine />
      <ErrorBanner>Error occurred</ErrorBanner>
      <ErrorBanner error={{ type: "warning", message: "At most 25 can be chosen." }} style={{ marginTop: 8 }} />
      <HorizontalLine />
      <ImagePreloader src="/cdn/pics/view.png" height={120} />
    </Container>
  );
}

/**
 * Writes out which layout the hook reports. As a component of its own it can be drawn again when
 * the hook's answer changes, without drawing the panels again.
 */
function Layout() {
  const { type } = useMobileDesktopMedia();
  return <span>{type}</span>;
}

/**
 * A new panel appears once its function is in the array. The function's name is its key, so it
 * needs a name that no other panel has. Panels are 380 px wide, and shrink to the window where
 * that is narrower.
 */
export default function ControlsBench() {
  return (
    <ThemeProvider>
      <StyledSubHeader icon={<Icon name="shapes" />} label="Controls" extra={<Layout />} />
      <HeaderBar title="Dashboard" icon={<Icon name="table-columns" className="fa-lg" />}>
        <Icon name="ellipsis" className="fa-lg" />
      </HeaderBar>
      <main style={{ paddingTop: 16 }}>
        <Masonry>
          {[Fields, Choices, Buttons, Texts, Pictures].map((Panel) => (
            <div key={Panel.name} style={{ width: 380, maxWidth: "100vw", padding: "0 10px" }}>
              <Panel />
            </div>
          ))}
        </Masonry>
      </main>
    </ThemeProvider>
  );
}

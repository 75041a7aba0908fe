/*
 * Keeps a set of profile attributes to filter by and shows each as a chip that removes it when
 * pressed. The set lives in the dashboard's context, keyed by attribute, and adding or removing
 * passes a new object to setFilterOption. A dialog asks for an attribute and its value; the button
 * that opens it disappears when no attribute is left to choose.
 */
import { openGenericModal } from "app/_actions/modalActions";
import Icon from "app/_components/elements/Icon";
import IconButton from "app/_components/FormElements/IconButton";
import Input from "app/_components/FormElements/Input";
import { pressLook } from "app/_components/FormElements/looks";
import Select from "app/_components/FormElements/Select";
import DialogForm from "app/_components/Modals/DialogForm";
import { passFocus } from "app/_helpers/passFocus";
import { t } from "app/_helpers/translator";
import { useAppDispatch } from "app/_reducers/store";
import styled from "app/theme/styled";
import { useState } from "react";
import { useTaskDashboardContext } from "../Context";
import type { TaskOption } from "../Utils/options";

const Row = styled.div({ display: "flex", flexWrap: "wrap", alignItems: "center", gap: 5, minHeight: 43 });
const Caption = styled.span({ marginRight: 5, fontSize: 13, fontWeight: 600 });

const Chip = styled.button(pressLook, {
  maxWidth: "100%",
  minHeight: 30,
  padding: "var(--space-1) var(--space-3)",
  border: 0,
  borderRadius: 15,
  background: "#EAE9EA",
  color: "#5a5a5a",
  fontSize: 13,
  textAlign: "left",
  overflowWrap: "anywhere",
});

interface ModalBodyProps {
  options: TaskOption[];
  add: (attribute: TaskOption, value: string) => void;
}

function ModalBody({ options, add }: ModalBodyProps) {
  const [chosen, setChosen] = useState("");
  const save = async (form: FormData) => {
    // The select is controlled by state, while the value is read from the form by the input's
    // name, so that name must match. If the choice fits no option, no filter is set.
    const attribute = options.find(({ key }) => key === chosen);
    if (attribute) add(attribute, String(form.get("attributeValue")));
  };
  return (
    <DialogForm onSubmit={save} submitLabel={t("confirm")}>
      <Select
        required
        label="Select Attribute"
        placeholder="Select Attribute"
        value={chosen}
        options={options}
        onChange={({ target }) => setChosen(target.value)}
      />
      <Input title="Enter Value" name="attributeValue" autoComplete="off" />
    </DialogForm>
  );
}

/** Filters members by the fields of their profiles. */
export default function AttributeFilter() {
  const { filterValues, profileAttributeOptions, setFilterOption } = useTaskDashboardContext();
  const dispatch = useAppDispatch();
  const { profileAttributes } = filterValues;
  // An attribute in use is not offered again, so it has one value at most. With the options a and
  // b and a filter on a, just b is left.
  const options = profileAttributeOptions.filter(({ key }) => !(key in profileAttributes));

  // The label is stored beside the value so that the chip can be drawn without looking up the
  // option.
  const add = ({ key, label }: TaskOption, value: string) =>
    setFilterOption({ profileAttributes: { ...profileAttributes, [key]: { value, label } } });
  const remove = (key: string) => {
    // Splits off the one key and keeps the rest in a new object, which leaves the object in the
    // context untouched.
    const { [key]: _, ...others } = profileAttributes;
    setFilterOption({ profileAttributes: others });
  };
  // The dialog keeps the options and the add function of this moment, and with them the filters
  // that add builds on.
  const open = () =>
    dispatch(
      openGenericModal({
        title: "User Attributes",
        showButton: false,
        body: <ModalBody options={options} add={add} />,
      }),
    );
  return (
    <Row>
      <Caption>User Attribute Filter</Caption>
      {Object.entries(profileAttributes).map(([key, { label, value }]) => (
        <Chip
          key={key}
          type="button"
          title="Click to remove"
          onClick={({ currentTarget }) => {
            // Comes before the removal, while the pressed chip is still in the document;
            // afterwards the focus would be lost with it.
            passFocus(currentTarget, "div");
            remove(key);
          }}
        >
          {label} = {value} <Icon name="xmark" />
        </Chip>
      ))}
      {options.length > 0 && <IconButton icon="circle-plus fa-xl" title="User Attributes" onClick={open} />}
    </Row>
  );
}

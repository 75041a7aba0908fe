/*
 * Lists the forms and offers preview, edit, clone and delete for each, as far as the platform, the
 * form's type and its rooms allow. The list comes from the store; the view asks for it again when
 * no form is left to show, and offers a retry when loading seems to have failed. Editing a form in
 * use, or the profile form, first passes through a warning.
 */
import { deleteForm, getForms, openForm, setFormBuilderView } from "app/_actions/formBuilderActions";
import Icon from "app/_components/elements/Icon";
import Button from "app/_components/FormElements/Button";
import RoomAvatar from "app/_components/FormElements/RoomAvatar";
import LoadFailed from "app/_components/Lists/LoadFailed";
import { t } from "app/_helpers/translator";
import { decodeEntities } from "app/_helpers/y/format";
import { flags } from "app/_helpers/y/platform";
import { useAppDispatch, useAppSelector } from "app/_reducers/store";
import styled from "app/theme/styled";
import type { Form } from "app/types/forms";
import { useEffect } from "react";
import FormTypeContainer from "../Components/FormTypeContainer";
import { Page } from "../Components/Page";
import { roomsOf } from "../Utils/formEdits";
import { previewWithTitle } from "../Utils/previewWithTitle";
import { useAsk } from "../Utils/useAsk";

const Rooms = styled.ul({
  maxHeight: 300,
  margin: "var(--space-4) 0 0",
  padding: 0,
  overflowY: "auto",
  listStyle: "none",
});
const Room = styled.li({ display: "flex", alignItems: "center", gap: "var(--space-3)", padding: "var(--space-1) 0" });

/**
 * Called once to get the decoding function, which is then shared by all room names.
 */
const decoded = decodeEntities();
const isProfile = ({ form_type_name }: Form) => form_type_name === "profile";
/**
 * The profile form is shown whatever its permissions say; other forms are left out when theirs are
 * "system".
 */
const isVisible = (form: Form) => isProfile(form) || form.folder_creation_permissions !== "system";

/** What administrators should know before they change a form that is in use. */
function Warning({ form }: { form: Form }) {
  // The profile form gets its own warning, without a list of rooms.
  if (isProfile(form)) return <p>Editing this form may cause issues and data loss.</p>;
  const rooms = roomsOf(form);
  return (
    <>
      <p>{t("edit_form_message", { form_name: form.name, smart_count: rooms.length })}</p>
      <Rooms>
        {rooms.map(({ loop_id, name, icon }) => (
          <Room key={loop_id}>
            <RoomAvatar src={icon} style={{ flex: "none", width: 30, height: 30, borderWidth: 0 }} />
            {decoded(name)}
          </Room>
        ))}
      </Rooms>
    </>
  );
}

/** All forms of the app. The phone app only shows them. */
export default function FormsView() {
  const dispatch = useAppDispatch();
  const ask = useAsk();
  const { forms, cachedTime } = useAppSelector((state) => state.forms);
  const visible = forms.filter(isVisible);
  // An empty list counts as failed only without a cachedTime; with one, the list was loaded and is
  // just empty.
  const hasFailed = forms.length === 0 && cachedTime === null;
  // Looks at the visible forms, not at all of them: if the store holds two "system" forms and no
  // profile form, nothing can be shown and the list is fetched again. As the effect depends on
  // this boolean, drawing again with the same value sends no further request.
  const mayBeOld = visible.length === 0 && !hasFailed;
  useEffect(() => {
    if (mayBeOld) dispatch(getForms());
  }, [mayBeOld, dispatch]);

  const edit = (form: Form) => {
    const open = () => dispatch(openForm("edit", form.form_id));
    // Example: a form without rooms opens directly, one with 2 rooms lists both first, and the
    // profile form asks even with none.
    if (roomsOf(form).length === 0 && !isProfile(form)) open();
    else ask({ title: t("edit"), body: <Warning form={form} />, buttonFunc: open });
  };
  const remove = ({ form_id, name }: Form) =>
    ask({
      title: t("delete"),
      body: t("delete_form_message", { form_name: name }),
      buttonFunc: () => dispatch(deleteForm(form_id)),
    });

  // This return has to stay below the hooks, which React needs in the same order at every drawing.
  if (hasFailed) return <LoadFailed retry={() => dispatch(getForms())} />;
  return (
    <Page>
      <h2>{t("your_forms")}</h2>
      {!flags.isNative && (
        <Button styles={{ width: "auto" }} action={() => dispatch(setFormBuilderView("create"))}>
          <Icon name="circle-plus" /> {t("create_new")}
        </Button>
      )}
      {visible.map((form) => {
        const mayChange = !flags.isNative;
        // An action left undefined is one the form does not offer. In the phone app only the
        // preview remains; elsewhere the profile form can be edited but neither cloned nor
        // deleted, and other forms can be deleted only while no room uses them.
        const mayCopy = mayChange && !isProfile(form);
        return (
          <FormTypeContainer
            key={form.form_id}
            form={form}
            preview={() => dispatch(previewWithTitle(form))}
            edit={mayChange ? () => edit(form) : undefined}
            clone={mayCopy ? () => dispatch(openForm("clone", form.form_id)) : undefined}
            remove={mayCopy && roomsOf(form).length === 0 ? () => remove(form) : undefined}
          />
        );
      })}
    </Page>
  );
}

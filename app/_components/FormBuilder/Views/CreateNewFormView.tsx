/*
 * Shows the form templates as tiles and starts a new form from the chosen one. A click opens a
 * dialog with the template's description, and its button switches the builder to the "new" view
 * with a form made from that template. Nothing is sent to the service by these steps; the editor
 * takes over from there.
 */
import { setFormBuilderView } from "app/_actions/formBuilderActions";
import { type ModalWrapperProps, openModal } from "app/_actions/modalActions";
import Button from "app/_components/FormElements/Button";
import { Masonry } from "app/_components/StyledComponents/Masonry";
import { t } from "app/_helpers/translator";
import { useAppDispatch } from "app/_reducers/store";
import styled from "app/theme/styled";
import DefaultFormContainer from "../Components/DefaultFormContainer";
import { Page } from "../Components/Page";
import { type FormTypeRow, FormTypeTemplate } from "../Utils/tables/FormTypeTemplate";

const Description = styled.div({ maxWidth: 350, ul: { paddingLeft: "var(--space-5)", listStyle: "disc" } });

/** Starts a form from one of the templates. */
export default function CreateNewFormView() {
  const dispatch = useAppDispatch();
  // `items` and `closing` are optional parts of the description, while `opening` always gets its
  // paragraph. The list items are keyed by their text, so the texts within one template must
  // differ.
  const offer = (template: FormTypeRow) => {
    const { opening, items, closing } = template.modalDescription;
    // The new form takes only these values from the template: the others describe the template itself.
    const { form_type_name, name, description, fields } = template;
    // A form made here has no form_id. Until it is saved, useKeptEdits therefore files its changes
    // under "new" and the form_type_name, so unsaved work on one template comes back when the same
    // template is chosen again.
    const currentForm = { form_type_name, name, description, fields };
    dispatch(
      openModal("CONFIRM", {
        title: name,
        body: (
          <Description>
            <p>{opening}</p>
            {items && (
              <ul>
                {items.map((item) => (
                  <li key={item}>{item}</li>
                ))}
              </ul>
            )}
            {closing && <p>{closing}</p>}
          </Description>
        ),
        buttonFunc: () => dispatch(setFormBuilderView("new", { currentForm, roomsCount: 0 })),
      } satisfies ModalWrapperProps),
    );
  };
  return (
    <Page>
      <Button
        type="cancel"
        styles={{ width: "auto", marginTop: 0 }}
        action={() => dispatch(setFormBuilderView("forms"))}
      >
        {t("cancel")}
      </Button>
      <Masonry options={{ fitWidth: true }}>
        {FormTypeTemplate.map((template) => (
          <DefaultFormContainer
            key={template.form_type_name}
            name={template.name}
            icon={template.icon}
            description={template.description}
            handleClick={() => offer(template)}
          />
        ))}
      </Masonry>
    </Page>
  );
}

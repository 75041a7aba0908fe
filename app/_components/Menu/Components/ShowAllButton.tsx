import Button from "app/_components/FormElements/Button";
import { t } from "app/_helpers/translator";

/** Comes after the entries that were found, and shows the whole menu again. */
export default function ShowAllButton({ onClick }: { onClick: () => void }) {
  return (
    <div style={{ padding: "0 20px" }}>
      <Button type="button" onClick={onClick} styles={{ height: 30, margin: 0, padding: 0 }}>
        {t("show_all")}
      </Button>
    </div>
  );
}

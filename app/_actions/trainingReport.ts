import { requestOrThrow } from "app/_helpers/request";
import { failureText } from "app/_helpers/ServiceError";
import { t } from "app/_helpers/translator";
import { verifyEmail } from "app/_helpers/verifyEmail";
import type { Thunk } from "app/_reducers/store";
import type { Completeness } from "app/types/training";
import { openModal } from "./modalActions";

interface Report {
  /** The learners in the report: those of the app or of a room, or the member's own team. */
  of: "training" | "direct_reports";
  email: string;
  roomId?: number | string;
  completeness: Completeness;
}

async function send({ of, email, roomId = "", completeness }: Report): Promise<string> {
  const query = `completeness_filter=${completeness}&email=${encodeURIComponent(email)}&loop_id=${roomId}`;
  try {
    await requestOrThrow(`/xls/1/${of}.json?${query}`);
    return t("email_report_msg", { email });
  } catch (failure) {
    return failureText(failure);
  }
}

/** Lets the service mail a report, and tells the member whether that worked. */
export const mailReport =
  (report: Report): Thunk<Promise<void>> =>
  async (dispatch) => {
    const body = verifyEmail(report.email) ? await send(report) : "Could not proccess your request";
    // The dialog that asked for the address closes itself once its button's function has returned.
    await Promise.resolve();
    dispatch(openModal("CONFIRM", { title: "", body, buttonText: t("dismiss") }));
  };

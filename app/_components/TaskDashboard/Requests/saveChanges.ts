import { requestOrThrow } from "app/_helpers/request";
import { errorMsg } from "app/_helpers/y/feedback";
import type { DashboardTaskUpdate, TaskUpdateReply } from "app/types/tasks";
import { cleanTaskData, type DashboardTask } from "../Utils/tasks";

/** The task as it is now; nothing where it could not be saved, which the member is told. */
export async function saveChanges(postId: number, params: DashboardTaskUpdate): Promise<DashboardTask | undefined> {
  try {
    const answer = await requestOrThrow<TaskUpdateReply | undefined>(`/tasks/${postId}.json`, {
      method: "PUT",
      body: JSON.stringify(params),
    });
    if (answer?.updated_post) return cleanTaskData(answer.updated_post);
  } catch {
    // Told below, like an answer without the task.
  }
  errorMsg("Failed to save changes");
  return undefined;
}

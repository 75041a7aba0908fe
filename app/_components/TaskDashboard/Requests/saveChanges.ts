import { requestOrThrow } from "app/_helpers/request";
import { errorMsg } from "app/_helpers/y/feedback";
import type { DashboardTaskUpdate, TaskUpdateReply } from "app/types/tasks";
import { cleanTaskData, type DashboardTask } from "../Utils/tasks";

async function send(postId: number, params: DashboardTaskUpdate): Promise<DashboardTask | undefined> {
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

/** The last change of each task that is on its way. */
const underWay = new Map<number, Promise<unknown>>();

/** A list that is asked for sooner would show what was before. */
export const allSaved = (): Promise<unknown> => Promise.all(underWay.values());

/**
 * The task as it is now; nothing where it could not be saved, which the member is told. Changes of one task follow one
 * another: else the service could end with an earlier one than its row shows.
 */
export async function saveChanges(postId: number, params: DashboardTaskUpdate): Promise<DashboardTask | undefined> {
  const before = underWay.get(postId);
  const saving = before ? before.then(() => send(postId, params)) : send(postId, params);
  underWay.set(postId, saving);
  const saved = await saving;
  if (underWay.get(postId) === saving) underWay.delete(postId);
  return saved;
}

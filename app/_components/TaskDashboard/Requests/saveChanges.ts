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
    // The member is told below, as after an answer without the task.
  }
  errorMsg("Failed to save changes");
  return undefined;
}

/** The latest change of each task, while the service has not answered it. */
const underWay = new Map<number, Promise<unknown>>();

/** Wait for this before you load a list, which would otherwise show the former values. */
export const allSaved = (): Promise<unknown> => Promise.all(underWay.values());

/**
 * Saves a change and returns the changed task; undefined if that failed, which the member is told. Changes of one task
 * are sent one after the other: else the service could end with an earlier one than the row shows.
 */
export async function saveChanges(postId: number, params: DashboardTaskUpdate): Promise<DashboardTask | undefined> {
  const before = underWay.get(postId);
  const saving = before ? before.then(() => send(postId, params)) : send(postId, params);
  underWay.set(postId, saving);
  const saved = await saving;
  if (underWay.get(postId) === saving) underWay.delete(postId);
  return saved;
}

import { presentAssignees } from "app/_helpers/presentAssignees";
import { requestOrThrow } from "app/_helpers/request";
import { errorMsg } from "app/_helpers/y/feedback";
import type { MentionEntry } from "app/types/posts";
import type { DashboardTaskUpdate, TaskUpdateReply } from "app/types/tasks";
import { cleanTaskData, type DashboardTask } from "../Utils/tasks";

/** Makes a change from the assignees that the task has when it is sent: each change names all of them. */
type Change = (present: MentionEntry[]) => DashboardTaskUpdate;

async function send(task: DashboardTask, change: Change): Promise<DashboardTask | undefined> {
  const { postId: post_id, loopId: loop_id, title, assignedTo } = task;
  try {
    const present = await presentAssignees({ post_id, loop_id, title }, assignedTo);
    const answer = await requestOrThrow<TaskUpdateReply | undefined>(`/tasks/${post_id}.json`, {
      method: "PUT",
      body: JSON.stringify(change(present)),
    });
    if (answer?.updated_post) return cleanTaskData(answer.updated_post);
  } catch {
    // The member is told below, as after an answer without the task.
  }
  errorMsg("Failed to save changes");
  return undefined;
}

/** The latest change of each task, while the service has not answered it. */
const underWay = new Map<number, Promise<{ saved?: DashboardTask; assignedTo: MentionEntry[] }>>();

/** Wait for this before you load a list, which would otherwise show the former values. */
export const allSaved = (): Promise<unknown> => Promise.all(underWay.values());

/** Whether a later change of the task waits for its answer. */
export const isSaving = (postId: number): boolean => underWay.has(postId);

/**
 * Saves a change and returns the changed task; undefined if that failed, which the member is told. Changes of one task
 * are sent one after the other: else the service could end with an earlier one than the row shows.
 */
export async function saveChanges(task: DashboardTask, change: Change): Promise<DashboardTask | undefined> {
  const { postId } = task;
  const before = underWay.get(postId);
  const sendNext = async () => {
    // The row may still show the assignees of before. A refused change passes on those that it knew.
    const { assignedTo } = (await before) ?? task;
    const saved = await send({ ...task, assignedTo }, change);
    return { saved, assignedTo: saved?.assignedTo ?? assignedTo };
  };
  const saving = sendNext();
  underWay.set(postId, saving);
  const { saved } = await saving;
  if (underWay.get(postId) === saving) underWay.delete(postId);
  return saved;
}

import { requestOrThrow } from "app/_helpers/request";
import { reasonFor } from "app/_helpers/ServiceError";
import { tellFailure } from "app/_helpers/tellFailure";
import { errorMsg } from "app/_helpers/y/feedback";
import type { MemberHit } from "app/types/lookup";

/** Several for a chat room, one or none for a direct message. */
export type ChosenUsers = Pick<MemberHit, "user_id">[] | Pick<MemberHit, "user_id"> | null;

export interface NewChatRoom {
  inputValue: string;
  usersSelected: ChosenUsers;
  isDM: boolean;
}

export const getUserIds = (users: ChosenUsers): string =>
  [users ?? []]
    .flat()
    .map(({ user_id }) => user_id)
    .join(",");

/** The id of the new room. Without one the member has been told why. */
export async function confirmNewChatRoom({
  inputValue,
  usersSelected,
  isDM,
}: NewChatRoom): Promise<number | undefined> {
  const options = { auto_subscribe: true, ...(inputValue && { name: inputValue }) };
  const body = JSON.stringify({ users: getUserIds(usersSelected), isDM, options });
  // Hides the message about an earlier attempt.
  errorMsg();
  try {
    const { loop_id } = await requestOrThrow<{ loop_id?: number }>("/loops/1/chat.json", { method: "post", body });
    if (!loop_id) errorMsg(reasonFor(200));
    return loop_id;
  } catch (reason) {
    tellFailure(reason);
    return undefined;
  }
}

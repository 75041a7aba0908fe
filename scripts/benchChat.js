import { percent, slowWork } from "./frames.js";

const length = 5000;

/** Room 4, whose newest page comes again and again under new ids until there are 5,000 messages. */
async function prolong(page) {
  let newest;
  await page.route("**/graphql", async (route) => {
    const { operationName, variables } = route.request().postDataJSON() ?? {};
    if (operationName !== "GetChatMessages") return route.continue();
    newest ??= (await (await route.fetch()).json()).data.getChatMessages;
    const number = variables.cursor?.page ?? 1;
    const age = (number - 1) * newest.messages.length;
    // The last ones try everything that a message can hold, films too: those would not come fifty times an hour.
    const messages = newest.messages.map((_, i, { [i % 40]: message }) => {
      const id = 1_000_000 - age + i;
      return { ...message, id: String(id), uuid: `bench-${id}`, timestamp: message.timestamp - age * 60 };
    });
    const hasMore = age + messages.length < length;
    const cursor = { ...newest.cursor, page: number + 1, lastId: messages[0].id, hasMore };
    await route.fulfill({ json: { data: { getChatMessages: { ...newest, messages, cursor } } } });
  });
}

/** What a long conversation costs on a device that is four times as slow, when the member comes from the first list. */
export async function benchChat(page) {
  await prolong(page);
  await page.reload();
  await page.waitForSelector(".postListItem");
  await page.waitForLoadState("networkidle");
  const session = await page.context().newCDPSession(page);
  await session.send("Performance.enable", { timeDomain: "threadTicks" });
  const read = async (wanted) => {
    const { metrics } = await session.send("Performance.getMetrics");
    return metrics.find(({ name }) => name === wanted).value;
  };
  const memory = async () => {
    await session.send("HeapProfiler.collectGarbage");
    return `${Math.round((await read("JSHeapUsedSize")) / 1e6)} MB, ${await read("Nodes")} nodes`;
  };

  const before = await read("TaskDuration");
  await page.evaluate(async () => {
    ZELTO.appRouter.navigate("/rooms/4/chat", { trigger: true });
    while (!document.querySelector(".chat-message")) await new Promise(requestAnimationFrame);
  });
  const wait = ((await read("TaskDuration")) - before) * 4000;
  console.log(`Chat: first messages after ${Math.round(wait)} ms of work (at most 1500)`);

  /** Scrolls up, and waits at the top for the next page, until as many pages have arrived or there are no more. */
  const goBack = (pages) =>
    page.evaluate(async (wanted) => {
      const list = document.querySelector('[role="log"]');
      let left = wanted;
      let height = list.scrollHeight;
      // Only read at the top: all text of the list is too much for each frame.
      const isDone = () => list.scrollTop === 0 && list.textContent.includes("~ Showing All Messages ~");
      while (left > 0 && !isDone()) {
        list.scrollTop -= 80;
        await new Promise(requestAnimationFrame);
        performance.mark("frame");
        if (list.scrollHeight > height + 500) left--;
        height = list.scrollHeight;
      }
    }, pages);
  const pages = length / 50;
  await goBack(pages / 5);
  const early = await memory();
  const scrolling = await slowWork(page, () => goBack(pages));
  console.log(`Chat: back through ${length} messages: ${percent(scrolling)} of the frames over 32 ms (at most 5 %)`);
  console.log(`Chat: ${early} after a fifth of them, ${await memory()} after all`);
}

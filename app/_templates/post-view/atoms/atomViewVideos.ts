import { getMainDomain } from "app/_helpers/auth";
import { html, type Markup } from "app/_helpers/html";
import { t } from "app/_helpers/translator";
import type { FieldOptions } from "app/types/forms";
import type { Atom, AtomContent } from "app/types/posts";
import { atomNote } from "./atomNote";
import { requiredMark } from "./requiredMark";

/** The number of times that the service tries to convert an upload. */
const attempts = 3;

/** The link stays hidden until the video's address has arrived. */
const downloadTool = () => html`<a class="vidTool vidToolDownload" style="display: none">${t("download")}</a>`;

const reportTool = (address: string) =>
  html`<a class="vidTool vidToolStats" href="${address}">${t("video_view_stats")}</a>`;

/** The tools that the author chose to offer. Without any choice, a video offers its download and its report. */
function tools(atom_id: number, content: AtomContent, { disclaimer }: FieldOptions): Markup {
  const { embed_video_code, show_download, show_view_report } = content;
  const isSettled = ["embed_video_code", "show_view_report", "show_download"].some((name) => name in content);
  if (!isSettled) {
    const report = `${getMainDomain()}/csv_of_analytics/0/videos/${atom_id}`;
    return html`<div class="vidToolBox">${downloadTool()}${reportTool(report)}</div>`;
  }
  return html`<div class="vidToolBox">
      ${embed_video_code && html`<button type="button" class="vidTool vidToolEmbed">${t("embed")}</button>`}
      ${Boolean(show_download) && downloadTool()}
      ${show_view_report && reportTool(show_view_report)}
    </div>
    ${disclaimer && html`<div class="vidDisclaimer">${disclaimer}</div>`}
    ${embed_video_code && html`<div class="vidEmbedCode"><textarea class="vidEmbedTxt" readonly aria-label="${t("embed")}">${embed_video_code}</textarea></div>`}`;
}

const notReady = (retries = attempts) =>
  html`<div class="videoProcessing">${t(retries < attempts ? "video_processing" : "video_error")}</div>`;

/** The player is put into the empty element later. */
export function atomViewVideos(atom: Atom, options: FieldOptions): Markup {
  const { atom_id, content, note, ffmpeg_retry_count } = atom;
  const player = html`<div class="videoSizeBox"><div id="vid${atom_id}" class="loadingBox"></div></div>`;
  return html`<div class="vidAtomBox">
    ${requiredMark(content, "videoViewAsterisk")}
    ${content.processing ? notReady(ffmpeg_retry_count) : player}
    ${!content.processing && html`<div id="vT${atom_id}" class="vidTools">${tools(atom_id, content, options)}</div>`}
    ${atomNote(note, "atomNote vidNote")}
  </div>`;
}

import type { Atom, FileAddresses } from "app/types/posts";
import jQuery from "jquery";
import { lookUpFile } from "./lookUpFile";

/** Milliseconds. The document is loaded after the rest of the post, which members read first. */
const delay = 800;

/** Shows a document below its row, if it is a PDF or the service has made one of it. */
export function openDocument({ atom_id, post_id, content }: Atom): void {
  lookUpFile(`/posts/${post_id}/atoms/${atom_id}.json`).done(({ url, viewable_pdf }: FileAddresses) => {
    const address = viewable_pdf || (content.file_extension === "pdf" && url);
    if (!address) return;
    setTimeout(() => {
      const place = `#pdfView${atom_id}:empty`;
      jQuery(place).addClass("opened");
      ZELTO.postView?.embedViewer(address, place, { height: "500px", width: "100%" });
    }, delay);
  });
}

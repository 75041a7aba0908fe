/*
 * Adds the taps on attachments, images and videos to a post view. Attachments and linked videos
 * start from data in the tapped element, for which lookUp fetches the file's own addresses while
 * the tap is still being handled. What follows for a preview depends on the platform: the desktop
 * app gets a message, the phone shell downloads the file or opens a window, and a browser shows it
 * below its row. When lookUp returns nothing, the tap ends there.
 */
import type { Mixable } from "app/_classes/mixins";
import type { Handlers } from "app/_classes/View";
import { appAddress, openAddress, safeAddress } from "app/_helpers/addresses";
import { desktopShell } from "app/_helpers/desktopShell";
import { html } from "app/_helpers/html";
import { phoneShell } from "app/_helpers/phoneShell";
import { tellFailure } from "app/_helpers/tellFailure";
import { t } from "app/_helpers/translator";
import { downloadFile } from "app/_helpers/y/page";
import { ANDROID, DESKTOP, flags, isDesktopApp, isInShell } from "app/_helpers/y/platform";
import type { FileAddresses } from "app/types/posts";
import jQuery from "jquery";
import type { PostViewBase } from "../PostViewBase";

type Tap = JQuery.TriggeredEvent;

/** Blocks until the answer arrives, because browsers open a window only while they still handle the tap. */
function lookUp(url: string, data?: object): FileAddresses | undefined {
  // With async off, responseJSON is already filled in when the call returns. It stays undefined if
  // no JSON has arrived, so callers have to check the result before they use it.
  return jQuery.ajax({ url, data, async: false, error: tellFailure }).responseJSON;
}

const addressOf = ({ currentTarget }: Tap): string => currentTarget.getAttribute("href") ?? "";

/** Android's web view shows no documents, so the system finds an app for them there. */
function openInShell(url: string): void {
  if (flags.native === ANDROID) downloadFile(url);
  else if (safeAddress(url)) phoneShell.openWindow(url, "_blank", "location=no,enableViewportScale=yes");
}

/** What a tap on an attachment does. */
export const withAttachments = <Base extends Mixable<PostViewBase>>(base: Base) =>
  class extends base {
    override handlers(): Handlers {
      return {
        ...super.handlers(),
        "tap .atomDownloadIcon, .profileAtomDownloadIcon": this.downloadAtom,
        "tap .atomOpenIcon, .fileAtomInfo": this.previewAtom,
        "tap .atomImages": this.viewImageFull,
        "tap .vidToolEmbed": this.vidEmbedToggle,
        "tap .vidToolDownload": this.vidDownload,
        "tap .vidToolStats": this.vidDownload,
        "tap .mobileVideoLink": this.viewMobileVideo,
        "tap .mobileVideoPostLink": this.viewMobileVideo,
      };
    }

    downloadAtom(event: Tap): void {
      const file = lookUp(addressOf(event));
      if (file) downloadFile(file.url);
    }

    previewAtom(event: Tap): void {
      const address = addressOf(event);
      // Outside the desktop app, only elements with a data-id of 1 react. The check comes before
      // lookUp, so other taps send no blocking request.
      const isOffered = String(event.currentTarget.dataset.id) === "1";
      if (!isOffered && !isDesktopApp()) return;
      const file = lookUp(address);
      if (!file) return;
      const url = file.viewable_pdf || file.url;
      // The part behind "atoms/" tells the viewers of a page apart: "/posts/12/atoms/34" leads to
      // the id "pdfView34", by which a second tap finds the viewer again.
      const [, atomId = ""] = address.split("atoms/");
      if (isDesktopApp()) desktopShell.send("open-internal-link", { url });
      else if (flags.isNative) openInShell(url);
      else this.openFileViewer(`pdfView${atomId}`, jQuery(event.currentTarget).parent(), url);
    }

    /** Opens a file below its row. A second tap closes it. */
    private openFileViewer(id: string, row: JQuery, url: string): void {
      // The icons are set from the state before this tap: with a viewer open, the icon for opening
      // comes back and the one for closing goes, and then the viewer is removed.
      const opened = this.$(`#${id}`);
      row.find("#atomOpen").toggle(opened.length > 0);
      row.find("#atomClose").toggle(opened.length === 0);
      if (opened.length > 0) {
        opened.remove();
        return;
      }
      // The container has to be in the view before embedViewer runs, which finds it by its id.
      row.after(String(html`<div id="${id}" class="pdfViewContainer opened"></div>`));
      this.embedViewer(url, `#${id}`, { height: "500px", width: "100%" });
    }

    /** Shows a document in the page. The shells do not: they open a window for it when the member taps it. */
    embedViewer(url: string, container: string, size: { height: string; width: string }): void {
      const address = safeAddress(url);
      if (!address || isInShell()) return;
      const frame = html`<iframe src="${address}" title="PDF" width="${size.width}" height="${size.height}"></iframe>`;
      const link = html`<a class="offsite" href="${address}" target="_blank">${t("click_to_download")}</a>`;
      this.$(container).html(String(navigator.pdfViewerEnabled ? frame : link));
    }

    viewImageFull({ currentTarget }: Tap): void {
      openAddress(currentTarget.dataset.original);
    }

    vidEmbedToggle({ currentTarget }: Tap): void {
      jQuery(currentTarget).closest(".vidTools").find(".vidEmbedCode").slideToggle();
    }

    /**
     * Here the link leads to the file itself, so nothing is looked up first, unlike in
     * downloadAtom.
     */
    vidDownload(event: Tap): void {
      downloadFile(addressOf(event));
    }

    /** Plays a video that a text links to, on a separate page. The video belongs to a post, or to one of its fields. */
    viewMobileVideo({ currentTarget }: Tap): void {
      const { atom_id, post_id, thumb = "", field_name, type } = currentTarget.dataset;
      const field = field_name === undefined ? {} : { form_video: field_name, type };
      const device = flags.device === DESKTOP ? "desktop" : "mobile";
      const video = lookUp(`/posts/${post_id}/atoms/${atom_id}`, { device, ...field });
      if (!video) return;
      const { user_id } = ZELTO.store.getState().userSettings;
      // A missing rtmp_url becomes empty text, because String would otherwise write "undefined"
      // into the query.
      const values = { thumbnail_url: thumb, rtmp_url: video.rtmp_url ?? "", video_url: video.url, user_id };
      const query = Object.entries(values).map(([name, value]) => `${name}=${encodeURIComponent(String(value))}`);
      // The values are encoded here and the whole player address once more below, so that its own
      // "?" and "&" do not split the outer query. An "&" in a thumbnail's address is "%26" in the
      // player's address and "%2526" in the outer one.
      const player = appAddress(`/views/?embedvideo=&${query.join("&")}`);
      openAddress(appAddress(`/views?iframe_url=${encodeURIComponent(player)}`));
    }
  };

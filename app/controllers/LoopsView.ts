/** The list of rooms: the member's own, or the public ones. */
export class LoopsView {
  load(isPublic?: string): void {
    ZELTO.postList.newList("loops", false, isPublic ? "q=&my=0" : "q=");
  }
}

declare global {
  interface Zelto {
    loopsView: LoopsView;
  }
}

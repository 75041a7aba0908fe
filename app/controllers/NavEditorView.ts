/** Opens the menu's editor for those who know it by this name. */
export class NavEditorView {
  loadEditor(): void {
    ZELTO.appRouter.navigate("/menuEditor", { trigger: true });
  }
}

declare global {
  interface Zelto {
    navEditorView: NavEditorView;
  }
}

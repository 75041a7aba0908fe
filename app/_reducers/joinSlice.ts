export const joinSlice = (_name: string, _reducer: unknown): void => {};

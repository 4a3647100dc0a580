/** What an opportunity saves: once it is completed, what was saved. */
export const getCountedSaving = (status: string | null | undefined, estimated: number, saved?: number | null) =>
  status === 'completed' ? (saved ?? estimated) : estimated;

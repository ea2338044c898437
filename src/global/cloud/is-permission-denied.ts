/** Whether the cloud said no, as opposed to not answering. */
export const isPermissionDenied = (error: unknown): boolean =>
  (error as { code?: string } | null | undefined)?.code === 'permission-denied';

/** Values of the remote configuration by key. */
export interface ExperimentsState {
  kavoraAd: unknown;
  [key: string]: unknown;
}

export const initialExperimentsState = (): ExperimentsState => ({ kavoraAd: null });

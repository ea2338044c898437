export interface DeployUpdateState {
  deployProgress: number;
  /** Other content than the one running waits for a reload. */
  updateAvailable: boolean;
}

export const initialDeployUpdateState = (): DeployUpdateState => ({ deployProgress: 0, updateAvailable: false });

/** The browser has no sensor: shell/sensorQuestion.web.ts asks in its place. */
export const sensor = { touch: async (): Promise<boolean> => true };

export const canRecogniseOwner = async (): Promise<boolean> => true;

export const recogniseOwner = (): Promise<boolean> => sensor.touch();

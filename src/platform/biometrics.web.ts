/** The browser has no sensor: a test holds the owner's finger to this one. */
export const sensor = { touch: async (): Promise<boolean> => true };

export const canRecogniseOwner = async (): Promise<boolean> => true;

export const recogniseOwner = (): Promise<boolean> => sensor.touch();

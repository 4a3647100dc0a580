// Uniwind has culori turn each colour into a hex code. A browser needs none, so these stand in for its 130 modules.
export const parse = () => undefined;
export const formatHex = String;
export const formatHex8 = String;

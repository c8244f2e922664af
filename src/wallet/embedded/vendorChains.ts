// Replaces `viem/chains` for the wallet service's kit (see metro.config.js). The kit imports that list of 700 chains
// to recognise these two by ID, and the wallet supports neither.
export const tempo = { id: 4217 };
export const tempoModerato = { id: 42431 };

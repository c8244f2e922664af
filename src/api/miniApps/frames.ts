import { globalFrames } from '@/api/cache/globalCaches';

export const useGloballyCachedFrame = globalFrames.useRead;

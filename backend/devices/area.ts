/*
 * Registers the device key endpoints as ordinary handlers and the sync channel as public ones.
 */
import type { Area } from '../core/area';
import { deviceKeyHandlers } from './deviceKeys';
import { syncChannelHandlers } from './syncChannel';

export const devicesArea: Area = {
  handlers: [deviceKeyHandlers],
  publicHandlers: [syncChannelHandlers],
};

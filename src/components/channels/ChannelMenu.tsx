import { createContext, type PropsWithChildren, use, useState } from 'react';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { ChannelMenuSheets, type MenuType } from './ChannelMenuSheets';

const ChannelMenuContext = createContext({
  openMenu: (_: MenuType): void => {
    throw new Error('Must be called in ChannelMenuContext provider');
  },
});

export const useChannelMenu = () => use(ChannelMenuContext);

/** Cheap enough to wrap every row of a list: the sheets are mounted only while the menu is open. */
export const ChannelMenuProvider = ({ channel, children }: PropsWithChildren<{ channel: ChannelRecord }>) => {
  // Holds on to the channel, because a list may recycle the row while its menu is open.
  const [menu, setMenu] = useState<{ channel: ChannelRecord; menuType: MenuType }>();
  return (
    <ChannelMenuContext value={{ openMenu: menuType => setMenu({ channel, menuType }) }}>
      {children}
      {menu && <ChannelMenuSheets {...menu} onDismiss={() => setMenu(undefined)} />}
    </ChannelMenuContext>
  );
};

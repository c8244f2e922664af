/*
 * Provides pay services, alike but for title, URL and colour, whose frames send USDC to a person.
 * `payFrameAt` makes the first frame and puts the payee's zun into its state. That state comes
 * back when "Send" is pressed, and `transfer` reads the payee from it and the amount from the
 * typed text.
 */
import { encodeFunctionData, erc20Abi, parseUnits } from 'viem';
import type { FrameTransaction } from '@/api/records/FrameTransaction';
import { resolveUsername } from '@/utilities/userNames';
import { HttpError } from '../../core/handler';
import type { State } from '../../core/state';
import { personOf } from '../../users/state';
import { usdc } from '../../wallet/assets';
import { primaryAddressOf, requireAddress } from '../../wallet/wallets';
import { type FrameServer, frameOf, type Press, textImage } from './frames';

const refusal = (message: string) => new HttpError(400, 'frame_application_error', message);

/** The frame's state is the payee's zun. */
const transfer = ({ state, frameState, inputText = '' }: Press): FrameTransaction => {
  const address = primaryAddressOf(state, personOf(state, Number(frameState)));
  if (!address) throw refusal('They have no wallet yet');
  // Allows one to nine digits and at most two decimals: "2.50" and "0.01" pass, ".5" and "1,5"
  // don't. "0.00" has the right form but is refused as zero.
  if (!/^\d{1,9}(\.\d{1,2})?$/.test(inputText) || !Number(inputText))
    throw refusal('Enter an amount, such as 2.50');
  // USDC has six decimals, so "2.50" becomes 2500000 units.
  const args = [requireAddress(address), parseUnits(inputText, 6)] as const;
  const data = encodeFunctionData({ abi: erc20Abi, functionName: 'transfer', args });
  // The call goes to the token's contract, not to the payee, who is named in `data` with the
  // amount. `value` is 0 because none of the chain's own coin is sent.
  return {
    method: 'eth_sendTransaction',
    params: { chainId: String(usdc.chainId), to: usdc.address, data, value: '0' },
  };
};

const payService = (title: string, url: string, color: string): FrameServer & { color: string } => ({
  url,
  title,
  color,
  pages: {
    start: {
      imageUrl: textImage(color, title),
      inputText: 'Amount in USDC',
      buttons: [{ title: 'Send', type: 'tx', transaction: transfer, next: () => ({ page: 'paid' }) }],
    },
    paid: { imageUrl: textImage(color, 'On its way', `Sent with ${title}`), buttons: [] },
  },
});

/** At the URLs that the app's settings default to. */
export const payServices = [
  payService('Paybot', 'https://paybot.example/pay', '#4B3F8F'),
  payService('Payflow', 'https://payflow.example/pay', '#1F6F5C'),
  payService('Glide', 'https://glide.example/action', '#25507A'),
];

/** The frame that a pay service's quib action answers with; undefined for any other URL. */
export const payFrameAt = (state: State, url: string, payeeZun: number) => {
  // The whole URL must match here, whereas `frameServerAt` ignores the query.
  const service = payServices.find(known => known.url === url);
  if (!service) return undefined;
  const imageUrl = textImage(
    service.color,
    `Pay ${resolveUsername(personOf(state, payeeZun))}`,
    `with ${service.title}`,
  );
  return frameOf(service, { page: 'start', imageUrl, frameState: String(payeeZun) });
};

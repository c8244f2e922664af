import { useEffect, useState } from 'react';
import { useValidateNewChannelKey } from '@/api/channels/ownedChannels';
import { useChannelModOrOwner } from '@/components/channels/channelRole';
import { logErrorInDevOnly } from '@/errors/devLog';
import { useDebouncedValue } from '@/utilities/hooks';
import { keyProblem } from '../channelForms';

/** The key being typed, checked for its form at once and for availability after a pause. */
export const useNewChannelKey = () => {
  const [key, setKey] = useState('');
  const restingKey = useDebouncedValue({ value: key, debounceDuration: 300 });
  const [verdict, setVerdict] = useState<Parameters<typeof keyProblem>[1]>();
  const validate = useValidateNewChannelKey();
  const isOwned = useChannelModOrOwner(key) === 'owner';

  useEffect(() => {
    if (!restingKey) return;
    let isCurrent = true;
    validate({ channelKey: restingKey }).then(
      result => isCurrent && setVerdict({ ...result, key: restingKey }),
      // The server checks the key again when the channel is created.
      logErrorInDevOnly,
    );
    return () => {
      isCurrent = false;
    };
  }, [restingKey, validate]);

  const problem = keyProblem(key, verdict, isOwned);
  return {
    key,
    isOwned,
    onChangeText: (text: string) => setKey(text.toLowerCase()),
    problem,
    isReady: !!key && key === restingKey && !problem,
  };
};

import { useState } from 'react';
import type { UserPreferences } from '@/api/records/UserPreferences';
import { useSetUserPreferences, useUserPreferences } from '@/api/settings/userPreferences';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { createQueue } from '@/utilities/createQueue';

type Options<Value> = {
  onSaved?: (value: Value) => unknown;
  /** What to report in place of the request's own error. */
  wrapError?: (error: unknown) => Error;
};

/** A stored preference and its setter. A choice shows at once; a refused one goes back and says so. */
export const usePreference = <Field extends keyof UserPreferences>(
  field: Field,
  fallback: NonNullable<UserPreferences[Field]>,
  { onSaved, wrapError }: Options<NonNullable<UserPreferences[Field]>> = {},
) => {
  type Value = NonNullable<UserPreferences[Field]>;
  const stored = useUserPreferences().data.result.preferences[field] ?? fallback;
  const setUserPreferences = useSetUserPreferences();
  const showFailure = useFailureToast();
  const [pending, setPending] = useState<{ value: Value }>();
  const [inOrder] = useState(createQueue);

  const choose = (value: Value) => {
    const choice = { value };
    setPending(choice);
    void inOrder(() => setUserPreferences({ preferences: { [field]: value } }))
      .then(
        () => onSaved?.(value),
        error => showFailure(wrapError?.(error) ?? error),
      )
      .finally(() => setPending(latest => (latest === choice ? undefined : latest)));
  };

  return [pending?.value ?? (stored as Value), choose] as const;
};

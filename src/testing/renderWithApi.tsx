import { QueryClientProvider } from '@tanstack/react-query';
import { renderHook } from '@testing-library/react-native';
import { type PropsWithChildren, Suspense } from 'react';
import { createQueryClient } from '@/api/cache/createQueryClient';
import { VellomireApiClientProvider } from '@/api/client/VellomireApiClientProvider';

type Answer = { status?: number; body?: unknown };
export type Answers = Record<string, Answer | ((body: unknown) => Answer | Promise<Answer>)>;

/**
 * Renders a hook with the real query cache and API client. Stubbed responses are keyed like "PUT /v2/follows"
 * and can be changed between calls; other requests get a 404.
 */
export const renderWithApi = async <Value,>(useValue: () => Value, answers: Answers) => {
  const queryClient = createQueryClient();
  const requests: string[] = [];

  const fetchAnswer = async (url: string, { method, body }: { method: string; body?: string }) => {
    const { pathname, search } = new URL(url);
    const operation = `${method} ${pathname}`;
    requests.push(body ? `${operation} ${body}` : operation + search);
    const given = answers[operation] ?? { status: 404 };
    const answer = await (typeof given === 'function' ? given(body && JSON.parse(body)) : given);
    return { status: answer.status ?? 200, text: async () => JSON.stringify(answer.body ?? { result: {} }) };
  };

  const wrapper = ({ children }: PropsWithChildren) => (
    <QueryClientProvider client={queryClient}>
      <VellomireApiClientProvider
        baseUrl="https://api.test"
        fetch={fetchAnswer as unknown as typeof fetch}
        signMessage={async () => ''}
      >
        <Suspense fallback={null}>{children}</Suspense>
      </VellomireApiClientProvider>
    </QueryClientProvider>
  );

  const { result, rerender, unmount } = await renderHook(useValue, { wrapper });
  return { result, rerender, unmount, queryClient, requests };
};

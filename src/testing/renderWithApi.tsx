/*
 * Runs a hook inside the app's query and API providers, with the network replaced by a function
 * that looks up responses in a table. A request is first noted in `requests`, then answered from
 * the entry for its method and path, and the hook gets the outcome through the API client. Each
 * call makes its own query client and request list, so one test's cached data doesn't reach the
 * next.
 */
import { QueryClientProvider } from '@tanstack/react-query';
import { renderHook } from '@testing-library/react-native';
import { type PropsWithChildren, type ReactNode, Suspense } from 'react';
import { createQueryClient } from '@/api/cache/createQueryClient';
import { VellomireApiClientProvider } from '@/api/client/VellomireApiClientProvider';

type StubResponse = { status?: number; body?: unknown };
export type StubResponses = Record<
  string,
  StubResponse | ((body: unknown) => StubResponse | Promise<StubResponse>)
>;

/**
 * Renders a hook with the real query cache and API client. Stubbed responses are keyed like "PUT /v2/follows"
 * and can be changed between calls; other requests get a 404.
 */
export const renderWithApi = async <Value,>(
  useValue: () => Value,
  responses: StubResponses,
  wrap = (children: ReactNode) => children,
) => {
  const queryClient = createQueryClient();
  const requests: string[] = [];

  const fetchResponse = async (url: string, { method, body }: { method: string; body?: string }) => {
    const { pathname, search } = new URL(url);
    const operation = `${method} ${pathname}`;
    // Notes the body if there is one, as in `PUT /v2/follows {…}`, and otherwise the query.
    // Responses are looked up without the query, so one entry answers every query of a path.
    requests.push(body ? `${operation} ${body}` : operation + search);
    const given = responses[operation] ?? { status: 404 };
    const response = await (typeof given === 'function' ? given(body && JSON.parse(body)) : given);
    return {
      status: response.status ?? 200,
      // A stub without a body, and also the 404, answers with an empty `result`.
      text: async () => JSON.stringify(response.body ?? { result: {} }),
    };
  };

  const wrapper = ({ children }: PropsWithChildren) => (
    <QueryClientProvider client={queryClient}>
      <VellomireApiClientProvider
        baseUrl="https://api.test"
        fetch={fetchResponse as unknown as typeof fetch}
        signMessage={async () => ''}
      >
        <Suspense fallback={null}>{wrap(children)}</Suspense>
      </VellomireApiClientProvider>
    </QueryClientProvider>
  );

  const { result, rerender, unmount } = await renderHook(useValue, { wrapper });
  return { result, rerender, unmount, queryClient, requests };
};

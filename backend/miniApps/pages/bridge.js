// The page's half of the bridge. The envelope is `RpcRequest` and `RpcReply` of src/miniapps/bridge/rpc.ts.
window.host = (() => {
  const pending = new Map();
  const listeners = [];
  // A reply to the page that was here before a reload must not match a new call.
  const session = Math.random().toString(36).slice(2);
  let calls = 0;

  const post = message =>
    window.ReactNativeWebView
      ? window.ReactNativeWebView.postMessage(JSON.stringify(message))
      : window.top.postMessage(message, '*');

  const settle = ({ id, value, error }) => {
    const call = pending.get(id);
    pending.delete(id);
    if (error) call?.reject(Object.assign(new Error(error.message), error));
    else call?.resolve(value);
  };

  const notify = event => {
    for (const listener of listeners) listener(event);
  };

  // On a phone the app dispatches DOM events.
  document.addEventListener('VellomireFrameCallback', ({ data }) => settle(data));
  document.addEventListener('VellomireFrameEvent', ({ data }) => notify(data));
  document.addEventListener('VellomireFrameEthProviderEvent', ({ data }) => notify(data));

  // In a browser it posts to this frame.
  window.addEventListener('message', ({ source, data }) => {
    if (source !== window.top || source === window || !data) return;
    if (data.type === 'frameEvent') notify(data.event);
    else if (data.type === 'frameEthProviderEvent') notify({ event: data.event, params: data.params });
    else settle(data);
  });

  return {
    post,
    onEvent: listener => listeners.push(listener),
    call: (member, ...args) =>
      new Promise((resolve, reject) => {
        const id = `${session}-${++calls}`;
        pending.set(id, { resolve, reject });
        post({ id, member, args });
      }),
  };
})();

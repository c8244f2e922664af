/** What the fake store sells. The local backend serves the same list as its catalogue. Prices are in cents. */
export const fakeStoreProducts = [
  { productId: 'register', name: 'Vellomire account', price: 500 },
  { productId: 'connect-app', name: 'Connect an app', price: 99 },
  { productId: 'disconnect-app', name: 'Disconnect an app', price: 99 },
  { productId: 'storage-1', name: '1 storage unit', price: 299 },
  { productId: 'storage-3', name: '3 storage units', price: 799 },
];

export const fakeReceipt = (productId: string, transactionId: string) => `fake:${productId}:${transactionId}`;

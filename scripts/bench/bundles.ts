import { phoneBundleSizes } from '../budgets';
import { exportPhones } from '../exportPhones';
import { megabytes, report } from './tools/report';

const output = 'dist/phone';

export const measureBundles = async () => {
  await exportPhones(output);
  for (const { name, bytes } of phoneBundleSizes(output)) {
    report(`Hermes bundle for ${name}`, megabytes(bytes));
  }
};

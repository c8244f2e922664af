import '@/app/start/start';
import { registerRootComponent } from 'expo';
import { App } from '@/app/App';
import { refuseFrame } from '@/platform/refuseFrame';

if (!refuseFrame()) registerRootComponent(App);

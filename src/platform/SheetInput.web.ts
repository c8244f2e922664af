// The sheet library's input throws on blur in a browser, where no keyboard has to be avoided anyway.
export { TextInput as SheetInput } from 'react-native';

import React from 'react';
import { StyleSheet, View } from 'react-native';
import { colours } from '../kit';

/** The content of the drawer that opens from the right edge. */
export class SideMenu extends React.Component {
  render() {
    return <View style={styles.menu} />;
  }
}

const styles = StyleSheet.create({ menu: { flex: 1, backgroundColor: colours.card } });

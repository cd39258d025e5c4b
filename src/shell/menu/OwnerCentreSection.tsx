import React from 'react';
import { StyleSheet, View } from 'react-native';
import { Global } from '@/core/Global';
import { AppText, brandColours, colours, Icon, radius, shadow, space, Touchable } from '@/kit';
import { openUnitEntry, unitEntries } from './unitEntries';
import { clickLogoutButton } from '@/outbox/askLogout';
import { LogoutButton, MenuRow } from './MenuRow';

/** The second brand's card of what belongs to the owner's unit. It folds, and stays as it was left. */
export class OwnerCentreSection extends React.Component {
  private toggle = () => {
    Global.SIDEMENU_CONTENT = !Global.SIDEMENU_CONTENT;
    this.forceUpdate();
  };

  render() {
    const open = Global.SIDEMENU_CONTENT;
    if (open && Global.ROLE_USER !== 'Owner') return null;
    const { bar, accent } = brandColours();
    return (
      <View style={[styles.card, open && styles.open]}>
        <Touchable hasText onPress={this.toggle} aria-expanded={open} style={styles.header}>
          <AppText kind="heading">
            <AppText kind="heading" colour={bar}>
              LUMO
            </AppText>{' '}
            Centre
          </AppText>
          <Icon name={open ? 'up' : 'down'} size={20} colour={colours.inkSoft} />
        </Touchable>
        {open ? (
          <>
            {unitEntries().map((entry, index) => (
              <MenuRow
                key={index}
                label={entry.name_sidemenu ?? ''}
                icon={entry.icon_sidemenu}
                ink={accent}
                onPress={() => openUnitEntry(entry)}
              />
            ))}
            <View style={styles.line} />
            <LogoutButton onPress={clickLogoutButton} />
          </>
        ) : null}
      </View>
    );
  }
}

const styles = StyleSheet.create({
  card: {
    marginHorizontal: space.m,
    marginTop: space.s,
    paddingVertical: space.xs,
    borderRadius: radius.l,
    backgroundColor: colours.card,
    ...shadow,
  },
  open: { paddingBottom: space.l },
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: 48,
    paddingHorizontal: space.l,
  },
  line: { height: 1, marginHorizontal: space.l, marginVertical: space.m, backgroundColor: colours.line },
});

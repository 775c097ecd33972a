namespace Eightfold;

/// <summary>Has heroes put gear on and take it off.</summary>
public static class HeroInteractsHandler
{
    /// <param name="id">See <see cref="Wearing.Wear"/>.</param>
    public static void EquipHeroItem(int heroId, EquipmentType slot, int id) => EquipHeroItem(heroId, [(slot, id)]);

    /// <summary>All of it at once, or nothing.</summary>
    public static void EquipHeroItem(int heroId, IReadOnlyList<(EquipmentType Slot, int Id)> changes) => Requests.Ask(
        OpCode.HERO_ITEM_EQUIP, changes.Aggregate(new UnknownOutbound().PutByte(heroId).PutByte(changes.Count), (body, change) => body.PutByte((int)change.Slot).PutInt(change.Id)), () =>
        {
            foreach (var (slot, id) in changes) Wearing.Wear(DataAccountPlayer.PlayerInventory!, DataAccountPlayer.PlayerHeroes!.GetPlayerHero(heroId)!, slot, id);
            SoundManager.Instance.PlayAudioSE(TypeSoundSE.EquipItemButton);
            BagSignals.ChangeAccessoryEquipped.Post(heroId);
        });
}

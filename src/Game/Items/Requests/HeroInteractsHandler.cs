namespace Eightfold;

/// <summary>Has heroes put gear on and take it off.</summary>
public static class HeroInteractsHandler
{
    /// <param name="id">See <see cref="Wearing.Wear"/>.</param>
    public static void EquipHeroItem(int heroId, EquipmentType slot, int id) => Requests.Ask(
        OpCode.HERO_ITEM_EQUIP, new UnknownOutbound().PutByte(heroId).PutByte(1).PutByte((int)slot).PutInt(id), () =>
        {
            Wearing.Wear(DataAccountPlayer.PlayerInventory!, DataAccountPlayer.PlayerHeroes!.GetPlayerHero(heroId)!, slot, id);
            SoundManager.Instance.PlayAudioSE(TypeSoundSE.EquipItemButton);
            BagSignals.ChangeAccessoryEquipped.Post(heroId);
        });
}

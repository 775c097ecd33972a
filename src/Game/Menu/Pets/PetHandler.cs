namespace Eightfold;

/// <summary>Sends requests about pets. Once the server has accepted one, the change is applied to the local account by the same rules.</summary>
public static class PetHandler
{
    private static IAccount Account => DataAccountPlayer.Own;

    private static RuleBook Rules => DataAccountPlayer.Rules;

    public static void EquipPet(int heroId, int petUId) => Ask(
        OpCode.EQUIP_PET, new UnknownOutbound().PutByte(heroId).PutByte(1).PutInt(petUId),
        () => PetCare.AssignToHero(Account, heroId, petUId), PetSignals.PetEquipSuccess);

    public static void UnEquipPet(int heroId) =>
        Ask(OpCode.UNEQUIP_PET, new UnknownOutbound().PutByte(heroId), () => PetCare.RemoveFromHero(Account, heroId, Rules), PetSignals.PetUnEquipSuccess);

    public static void UpgradePetInventorySlot() =>
        Ask(OpCode.PET_INVENTORY_UPGRADE_SLOT, null, () => PetCare.Enlarge(Account, Rules), PetSignals.PetInventoryUpgradeSlotSuccess);

    /// <param name="done">Called before the signal that updates the screens.</param>
    public static void UpgradePet(PetUpgradeMessage fed, Action done) =>
        Ask(OpCode.PET_UPGRADE, fed, () => PetFeeding.Feed(Account, fed, Rules), PetSignals.PetUpgradeSuccess, done);

    /// <param name="hatched">Called with the new pets.</param>
    public static void OpenPetEgg(int egg, int count, Action<FullReward> hatched) => Requests.Ask<FullRewardInbound>(
        OpCode.OPEN_PET_EGG, new UnknownOutbound().PutInt(egg).PutInt(count), answer =>
        {
            ResourcesUtil.Instance.Settle(PetCare.Hatch(Account, egg, count, Rules));
            ResourcesUtil.Instance.AddFullReward(answer.FullReward);
            hatched(answer.FullReward);
            PetSignals.PetEggOpenSuccess.Post();
        });

    public static void SellPetThings(PetThingSellMessage sold, Action? done = null) => Requests.Ask<FullRewardInbound>(OpCode.PET_THINGS_SELL, sold, answer =>
    {
        ResourcesUtil.Instance.Settle(PetCare.Sell(Account, sold.ListPetUIds));
        ResourcesUtil.Instance.AddFullReward(answer.FullReward);
        RewardLists.ShowToastRewards(answer.FullReward);
        SoundManager.Instance.PlayAudioSE(TypeSoundSE.ClaimReward);
        done?.Invoke();
        PetSignals.PetThingsSellSuccess.Post();
    });

    private static void Ask(OpCode opCode, Outbound? body, Func<AccountChange> deal, Signal news, Action? done = null) => Requests.Ask(opCode, body, () =>
    {
        ResourcesUtil.Instance.Settle(deal());
        done?.Invoke();
        news.Post();
    });
}

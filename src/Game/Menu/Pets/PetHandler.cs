/*
 * Wraps each pet action in a request and, in the answer, updates the account, runs the caller's
 * callback if there is one, and posts the signal that screens listen to, in that order. Actions
 * whose result follows from the rules alone go through Send. Hatching and selling use Requests.Ask
 * directly, because their rewards come in the answer. The methods return nothing; callers learn of
 * success by callback or signal.
 */
namespace Eightfold;

/// <summary>Sends requests about pets. Once the server has accepted one, the change is applied to the local account by the same rules.</summary>
public static class PetHandler
{
    private static IAccount Account => DataAccountPlayer.Account;

    private static RuleBook Rules => DataAccountPlayer.Rules;

    public static void EquipPet(int heroId, int petUId) => Send(
        OpCode.EQUIP_PET, new OutboundBuilder().PutByte(heroId).PutByte(1).PutInt(petUId),
        () => PetCare.AssignToHero(Account, heroId, petUId), PetSignals.PetAssigned);

    public static void UnEquipPet(int heroId) =>
        Send(OpCode.UNEQUIP_PET, new OutboundBuilder().PutByte(heroId), () => PetCare.RemoveFromHero(Account, heroId, Rules), PetSignals.PetUnassigned);

    public static void UpgradePetInventorySlot() =>
        Send(OpCode.PET_INVENTORY_UPGRADE_SLOT, null, () => PetCare.Enlarge(Account, Rules), PetSignals.PetCapacityRaised);

    /// <param name="done">Called before the signal that updates the screens.</param>
    public static void UpgradePet(PetUpgradeMessage message, Action done) =>
        Send(OpCode.PET_UPGRADE, message, () => PetFeeding.Feed(Account, message, Rules), PetSignals.PetFed, done);

    /// <param name="hatched">Called with the new pets.</param>
    public static void OpenPetEgg(int eggId, int count, Action<FullReward> hatched) => Requests.Ask<FullRewardInbound>(
        OpCode.OPEN_PET_EGG, new OutboundBuilder().PutInt(eggId).PutInt(count), answer =>
        {
            // The local change goes in first, then the reward from the answer, so both are in the
            // account before the callback and the signal let screens read it.
            ResourcesUtil.Instance.ApplyChange(PetCare.Hatch(Account, eggId, count, Rules));
            ResourcesUtil.Instance.AddFullReward(answer.FullReward);
            hatched(answer.FullReward);
            PetSignals.PetsHatched.Post();
        });

    public static void SellPetThings(PetSellMessage message, Action? done = null) =>
        Requests.Ask<FullRewardInbound>(OpCode.PET_THINGS_SELL, message, answer =>
    {
        ResourcesUtil.Instance.ApplyChange(PetCare.Sell(Account, message.PetUIds));
        ResourcesUtil.Instance.AddFullReward(answer.FullReward);
        RewardHelper.ShowToastRewards(answer.FullReward);
        SoundManager.Instance.PlaySound(SoundType.ClaimReward);
        done?.Invoke();
        PetSignals.PetsSold.Post();
    });

    /// <summary>
    /// The change is passed as a function, so it is worked out when the answer arrives, on the
    /// account as it is then, and not when the request is sent.
    /// </summary>
    private static void Send(OpCode opCode, Outbound? body, Func<AccountChange> change, Signal signal, Action? done = null) => Requests.Ask(opCode, body, () =>
    {
        ResourcesUtil.Instance.ApplyChange(change());
        done?.Invoke();
        signal.Post();
    });
}

using static Eightfold.GameEventType;

namespace Eightfold;

public static partial class LiveEvents
{
    /// <summary>What the medals of the trial buy.</summary>
    public static readonly LiveEvent<PlayerEventBossTrialShop> BossTrialShop = new(EVENT_BOSS_TRIAL_SHOP)
    {
        Shop = PurchaseFamily.Exchange(EVENT_BOSS_TRIAL_SHOP, Loaders.EventBossTrialShop, OpCode.EVENT_BOSS_TRIAL_PERSONAL_SHOP_BUY, new ClaimWire(IdWidth.Short, IdWidth.Short, Switches: 1) { IsIdFirst = true }) with
        {
            LastFree = buyer => Of<PlayerEventBossTrialShop>(EVENT_BOSS_TRIAL_SHOP, buyer).FreePackClaimTime,
        },
        Money = MoneyType.HonorMedal, Screen = MainMenuPanelType.EventBossTrialMenuScreen, Dot = NotificationType.EVENT_BOSS_TRIAL_SHOP_FREE_PACK_CLAIMABLE,
    };
}

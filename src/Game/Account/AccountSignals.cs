namespace Eightfold;

/// <summary>Changes of the account, its heroes and its friends.</summary>
public static class AccountSignals
{
    /// <summary>A request for parts of the account was answered, successfully or not. On success, the received parts are already installed.</summary>
    public static readonly Signal<PlayerDataInbound> PartsRequestAnswered = new();

    /// <summary>Parts of the account were installed. Posted before <see cref="PartsRequestAnswered"/> and before the callback of the request.</summary>
    public static readonly Signal<PlayerDataInbound> AccountPartsInstalled = new();

    /// <summary>The hero, the stage or the accumulated rewards of the idle training have changed.</summary>
    public static readonly Signal TrainingChanged = new();

    /// <summary>Rewards were added to the account, and a popup has to show them.</summary>
    public static readonly Signal<FullReward> RewardPopupRequested = new();

    /// <summary>Currency was added to the account.</summary>
    public static readonly Signal<Resource> CurrencyEarned = new();

    /// <summary>Currency was taken away with <see cref="ResourcesUtil.RemoveResource(Resource)"/>, and not as the payment of a price.</summary>
    public static readonly Signal<Resource> CurrencyRemoved = new();

    /// <summary>The player has paid a price.</summary>
    public static readonly Signal<Money> PricePaid = new();

    /// <summary>The player has a new hero. Passes the hero's id.</summary>
    public static readonly Signal<int> HeroAdded = new();

    /// <summary>The player has sold a hero. Passes the hero's id.</summary>
    public static readonly Signal<int> HeroSold = new();

    /// <summary>The player has selected another main hero, who stands on the home screen.</summary>
    public static readonly Signal MainHeroChanged = new();

    public static readonly Signal<LevelGain> LevelUp = new();

    /// <summary>A hero's skill or stat was upgraded, or a hero's upgrades were reset.</summary>
    public static readonly Signal HeroUpgraded = new();
    public static readonly Signal<PlayerHero> HeroExpChanged = new();

    /// <summary>A hero has received XP, which may have unlocked skills. <see cref="PlayerHero.NewSkillIds"/> lists those skills, if any.</summary>
    public static readonly Signal<PlayerHero> HeroNewSkillsUpdated = new();

    /// <summary>The friend list, the friend requests or the hearts received from friends have changed.</summary>
    public static readonly Signal FriendsChanged = new();

    /// <summary>Chat message from a friend.</summary>
    public static readonly Signal<PrivateChatMessage> PrivateMessageReceived = new();

    /// <summary>Chat message in a public channel.</summary>
    public static readonly Signal<PublicChatMessage> PublicMessageReceived = new();

    public static readonly Signal<MailIdsInbound> MailRead = new();
    public static readonly Signal<MailIdsInbound> MailDeleted = new();
    public static readonly Signal<MailClaimInbound> MailClaimed = new();

    /// <summary>Calls the handler only when one of the given parts was received.</summary>
    public static void Listen(this Signal<PlayerDataInbound> signal, SceneComponent listener, Action handler, params PlayerDataType[] parts) =>
        signal.Listen(listener, response =>
        {
            if (Array.Exists(parts, response.Data.ContainsKey)) handler();
        });
}

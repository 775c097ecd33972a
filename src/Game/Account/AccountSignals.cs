namespace Eightfold;

/// <summary>Changes of the account, its heroes and its friends.</summary>
public static class AccountSignals
{
    /// <summary>Parts of the account have arrived and are in their places.</summary>
    public static readonly Signal<PlayerDataInbound> GetDataPlayer = new();

    /// <summary>The same, before those go on who have waited for it.</summary>
    public static readonly Signal<PlayerDataInbound> TakenOver = new();

    public static readonly Signal ChangeTrainingInfo = new();

    /// <summary>Something has come that the player is to see.</summary>
    public static readonly Signal<FullReward> ShowReward = new();
    public static readonly Signal<Resource> EarnMoney = new();
    public static readonly Signal<Resource> SpendMoneyResource = new();
    public static readonly Signal<Money> SpendMoneyCost = new();

    /// <summary>His id.</summary>
    public static readonly Signal<int> AddHero = new();

    /// <inheritdoc cref="AddHero"/>
    public static readonly Signal<int> SubHero = new();

    /// <summary>Another one stands at home.</summary>
    public static readonly Signal ChangeMainHero = new();

    public static readonly Signal<LevelGain> LevelUp = new();

    /// <summary>A skill or a stat was raised, or all of them were reset.</summary>
    public static readonly Signal HeroGrew = new();
    public static readonly Signal<PlayerHero> ChangeEXPHero = new();
    public static readonly Signal<PlayerHero> UnlockSkillAuto = new();

    /// <summary>Somebody has become a friend, has left, asks to be one, or has sent a heart.</summary>
    public static readonly Signal FriendNumberChange = new();

    /// <summary>A friend has written, or anybody to all.</summary>
    public static readonly Signal<PrivateChatMessage> ChatPrivate = new();
    public static readonly Signal<PublicChatMessage> ChatPublic = new();

    public static readonly Signal<MailIdsInbound> MailRead = new();
    public static readonly Signal<MailIdsInbound> MailDelete = new();
    public static readonly Signal<MailClaimInBound> MailClaim = new();

    /// <summary>Listens for the arrival of these parts only.</summary>
    public static void Listen(this Signal<PlayerDataInbound> signal, SceneComponent listener, Action hear, params PlayerDataType[] parts) =>
        signal.Listen(listener, answer =>
        {
            if (Array.Exists(parts, answer.Data.ContainsKey)) hear();
        });
}

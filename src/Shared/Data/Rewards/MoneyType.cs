namespace Eightfold;

/// <summary>Currencies. The numbers are saved and sent. A price in <see cref="None"/> is paid by watching an ad.</summary>
public enum MoneyType
{
    /// <summary>As a price: the player watches an ad.</summary>
    None = -1,
    Gold,
    Gem,
    Stamina = 3,

    /// <summary>Opens bronze chests.</summary>
    KeyBasic,

    /// <summary>Opens golden chests.</summary>
    KeyPremium,
    AccountExp = 8,

    /// <summary>Points for watching ads (IAA: in-app advertising), which raise a VIP level of their own.</summary>
    VipIaaPoint,

    /// <summary>Points for purchases, which raise the VIP level.</summary>
    VipPoint,
    SoulRed,
    SoulPurple,
    SoulYellow,
    SoulGreen,
    SoulBlue,

    /// <summary>Soul shards, which pay for upgrades of hero stats.</summary>
    SoulUpgrade,

    /// <summary>Pays for the awakening of equipment.</summary>
    AwakenStone = 20,
    BasicMaterial,
    PremiumMaterial,
    SurvivalTicket = 25,
    SurvivalCoin,
    SurvivalExp,
    DungeonGoldTicket = 30,
    DungeonCrystalTicket,
    DungeonItemTicket,
    PVPTicket = 35,
    PVPCoin,
    QuestPoint = 40,
    BeginnerQuestPoint,

    /// <summary>Currency of the celestial haven event.</summary>
    FairyPeach,

    /// <summary>Currency of the glory week event.</summary>
    OrderLoyalty,
    Survival2Ticket,
    FrozenKey,
    FrozenLandBattlePassExp,
    FriendPoint = 50,
    LunarLuckyMoney,
    LunarLantern,
    LunarFirework,
    LunarFlower,
    LunarLuckyCharm,
    EventBattlePassExp = 60,

    /// <summary>Currency of the hero shop.</summary>
    HeroCoin = 70,
    ValentineKeyOfLove,

    /// <summary>Purifying stones, which pay for new bonuses on equipment.</summary>
    PuriStone = 80,

    /// <summary>Pays for a new awakening bonus.</summary>
    ReAwakenStone,

    /// <summary>Pays for rerolling the amounts of bonuses.</summary>
    DygitStone,

    /// <summary>Currency of the boss trial's shop.</summary>
    HonorMedal = 90,
    EventMidAutumnExp = 100,

    /// <summary>Pays for a stage's rewards without a battle.</summary>
    SkipTicket,

    /// <summary>Experience in the pass for the hero Dera Zududed.</summary>
    EventDeraZududedPass,
    BattlePassCoin = 104,
    ExpeditionCoin,
    Dice,

    /// <summary>Currency of the treasure hunters' event.</summary>
    IronBar,
    EventProgressionPassExp,
    GuildCoin = 120,
    GuildPremiumCoin,
    ChocolateBunny = 130,
}

using System.Globalization;
using System.Text;

namespace Eightfold;

/// <summary>The rules of the account: its levels, its stamina, its name. Client and server count by them alike.</summary>
public sealed class BasicInfoConfig : IAsset<BasicInfoConfig>
{
    /// <summary>What would be taken for something else where names stand in a text.</summary>
    public const string ForbiddenInNames = "\"`@$%^&*()-=+{}[]\\|:;~<>,/?!";

    /// <summary>Letters and signs that are drawn as nothing.</summary>
    private static readonly int[] Blanks = [0x115F, 0x1160, 0x2800, 0x3164, 0xFFA0, 0xFFFD];

    public int MinCharacterOfName { get; private init; }

    public int MaxCharacterOfName { get; private init; }

    /// <summary>The first change is free.</summary>
    public Money ChangeNameCost { get; private init; }

    /// <summary>Seconds until some stamina comes back.</summary>
    public int StaminaIntervalTime { get; private init; }

    public int StaminaIntervalValue { get; private init; }

    /// <summary>From level 1 on, without gaps.</summary>
    public List<AccountLevelConfig> AccountLevelConfigs { get; private init; } = [];

    public int LevelMax => AccountLevelConfigs.Count;

    private List<int> Needed => AccountLevelConfigs.ConvertAll(row => row.ExpNext);

    public static BasicInfoConfig? Load(AssetStore assets, string name)
    {
        if (Sheet.Read(assets, name) is not [var row] || Sheet.Read(assets, name + "_levels") is not { } levels) return null;
        return new BasicInfoConfig
        {
            MinCharacterOfName = row.Int("min_character_of_name"),
            MaxCharacterOfName = row.Int("max_character_of_name"),
            ChangeNameCost = new Money(MoneyType.Gem, row.Long("change_name_gem_price")),
            StaminaIntervalTime = row.Int("stamina_interval_time"),
            StaminaIntervalValue = row.Int("stamina_interval_value"),
            AccountLevelConfigs = levels.ConvertAll(level => new AccountLevelConfig(level)),
        };
    }

    /// <summary>Null above the highest level.</summary>
    public AccountLevelConfig? GetAccountLevelConfig(int level) =>
        level >= 1 && level <= LevelMax ? AccountLevelConfigs[level - 1] : null;

    public int GetMaxStamina(int level) => (GetAccountLevelConfig(level) ?? AccountLevelConfigs[0]).StaminaMax;

    public int GetMaxFriend(int level) => (GetAccountLevelConfig(level) ?? AccountLevelConfigs[0]).FriendMax;

    /// <summary>Where experience leads: the level, and what is held within it.</summary>
    public (int Level, long Exp) Gain(int level, long exp, long gained) =>
        GetAccountLevelConfig(level) is null ? (level, 0) : LevelSteps.Gain(level, exp, gained, Needed);

    /// <inheritdoc cref="LevelSteps.Share"/>
    public float Share(int level, long exp) => GetAccountLevelConfig(level) is null ? 0 : LevelSteps.Share(level, exp, Needed);

    /// <summary>What is too short or too long, or couldn't be typed, is refused before it is sent.</summary>
    public bool IsGoodName(string name) => IsGoodLength(name) && IsClean(name);

    public bool IsGoodLength(string name) => name.Length >= MinCharacterOfName && name.Length <= MaxCharacterOfName;

    /// <summary>Nobody is misled by it, whatever its length.</summary>
    public static bool IsClean(string name) =>
        name.AsSpan().IndexOfAny(ForbiddenInNames) < 0 && name.EnumerateRunes().All(letter => letter.Value == ' ' || IsSeen(letter) && !IsHuge(letter));

    /// <summary>A whole sentence as one letter, and cuneiform: a name of them lies over what others want to press.</summary>
    private static bool IsHuge(Rune letter) => letter.Value is 0xFDFD or >= 0x12000 and < 0x12550;

    /// <summary>With what nobody sees, one could take the name of another, or say nothing with many letters.</summary>
    public static bool IsSeen(Rune letter) => !Blanks.Contains(letter.Value) && Rune.GetUnicodeCategory(letter) is not
        (UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.Surrogate or UnicodeCategory.PrivateUse or UnicodeCategory.OtherNotAssigned
        or UnicodeCategory.SpaceSeparator or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator);
}

/// <summary>One level of the account.</summary>
public sealed class AccountLevelConfig(SheetRow row)
{
    public int Level { get; } = row.Int("level");

    /// <summary>Experience from here to the next.</summary>
    public int ExpNext { get; } = row.Int("exp");

    public int StaminaMax { get; } = row.Int("stamina_max");

    public int FriendMax { get; } = row.Int("friend_max");
}

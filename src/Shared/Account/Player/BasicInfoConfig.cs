using System.Globalization;
using System.Text;

namespace Eightfold;

/// <summary>Account rules for levels, stamina and names, the same for client and server.</summary>
public sealed class BasicInfoConfig : IAsset<BasicInfoConfig>
{
    /// <summary>Characters that would be misread as markup or separators where a text contains names.</summary>
    public const string ForbiddenNameCharacters = "\"`@$%^&*()-=+{}[]\\|:;~<>,/?!";

    /// <summary>Code points that render as blanks, though their Unicode category is a visible one.</summary>
    private static readonly int[] BlankCodePoints = [0x115F, 0x1160, 0x2800, 0x3164, 0xFFA0, 0xFFFD];

    public int MinNameLength { get; private init; }

    public int MaxNameLength { get; private init; }

    /// <summary>Price of a name change. The first change is free.</summary>
    public Money ChangeNameCost { get; private init; }

    /// <summary>Regeneration interval of stamina in seconds.</summary>
    public int StaminaRegenSeconds { get; private init; }

    /// <summary>Stamina regenerated per interval.</summary>
    public int StaminaRegenAmount { get; private init; }

    /// <summary>Rows for level 1 and up, without gaps.</summary>
    public List<AccountLevelConfig> AccountLevelConfigs { get; private init; } = [];

    public int MaxLevel => AccountLevelConfigs.Count;

    private List<int> ExpPerLevel => AccountLevelConfigs.ConvertAll(row => row.ExpToNextLevel);

    public static BasicInfoConfig? Load(AssetStore assets, string name)
    {
        if (Sheet.Read(assets, name) is not [var row] || Sheet.Read(assets, name + "_levels") is not { } levels) return null;
        return new BasicInfoConfig
        {
            MinNameLength = row.Int("min_character_of_name"),
            MaxNameLength = row.Int("max_character_of_name"),
            ChangeNameCost = new Money(MoneyType.Gem, row.Long("change_name_gem_price")),
            StaminaRegenSeconds = row.Int("stamina_interval_time"),
            StaminaRegenAmount = row.Int("stamina_interval_value"),
            AccountLevelConfigs = levels.ConvertAll(level => new AccountLevelConfig(level)),
        };
    }

    /// <summary>Returns null for a level that doesn't exist.</summary>
    public AccountLevelConfig? GetAccountLevelConfig(int level) =>
        level >= 1 && level <= MaxLevel ? AccountLevelConfigs[level - 1] : null;

    public int GetMaxStamina(int level) => (GetAccountLevelConfig(level) ?? AccountLevelConfigs[0]).MaxStamina;

    public int GetMaxFriends(int level) => (GetAccountLevelConfig(level) ?? AccountLevelConfigs[0]).MaxFriends;

    /// <summary>Adds experience, and returns the new level with the experience within it.</summary>
    public (int Level, long Exp) AddExp(int level, long exp, long gained) =>
        GetAccountLevelConfig(level) is null ? (level, 0) : LevelProgression.AddExp(level, exp, gained, ExpPerLevel);

    /// <inheritdoc cref="LevelProgression.GetProgress"/>
    public float GetProgress(int level, long exp) => GetAccountLevelConfig(level) is null ? 0 : LevelProgression.GetProgress(level, exp, ExpPerLevel);

    /// <summary>Whether the length and all characters of a name are valid.</summary>
    public bool IsValidName(string name) => IsValidLength(name) && HasValidCharacters(name);

    public bool IsValidLength(string name) => name.Length >= MinNameLength && name.Length <= MaxNameLength;

    /// <summary>Whether all characters of a name are visible and allowed, whatever its length.</summary>
    public static bool HasValidCharacters(string name) =>
        name.AsSpan().IndexOfAny(ForbiddenNameCharacters) < 0 && name.EnumerateRunes().All(rune => rune.Value == ' ' || IsVisible(rune) && !IsOversized(rune));

    /// <summary>
    /// Whether a character is so wide that names made of it would cover the buttons beside them: a ligature of a whole
    /// sentence, and cuneiform.
    /// </summary>
    private static bool IsOversized(Rune rune) => rune.Value is 0xFDFD or >= 0x12000 and < 0x12550;

    /// <summary>Whether a character is visible. Invisible ones would allow blank messages, and copies of another player's name.</summary>
    public static bool IsVisible(Rune rune) => !BlankCodePoints.Contains(rune.Value) && Rune.GetUnicodeCategory(rune) is not
        (UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.Surrogate or UnicodeCategory.PrivateUse or UnicodeCategory.OtherNotAssigned
        or UnicodeCategory.SpaceSeparator or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator);
}

/// <summary>One level of the account.</summary>
public sealed class AccountLevelConfig(SheetRow row)
{
    public int Level { get; } = row.Int("level");

    /// <summary>Experience from this level to the next.</summary>
    public int ExpToNextLevel { get; } = row.Int("exp");

    public int MaxStamina { get; } = row.Int("stamina_max");

    public int MaxFriends { get; } = row.Int("friend_max");
}

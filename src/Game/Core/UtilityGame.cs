using System.Numerics;

namespace Eightfold;

/// <summary>What belongs to no feature: the pause, the end of the program, numbers and times as texts.</summary>
public static partial class UtilityGame
{
    public const int MAX_HERO_LEVEL = 99;
    public const int MAX_EQUIPMENT_LEVEL = 20;
    public const int MAX_SKILL = 11;
    public const int MAX_STAGE_ID = 9;
    public const int MAX_STAR_OF_STAGE = 3;
    public const int MAX_STAGE_IN_MAP = 10;
    public const float SIZE_SPECIAL_SCALE = 1.5f;
    public const int SecondsInDay = 86400;

    /// <summary>Seconds that the server has for an answer.</summary>
    public const float TIME_WAIT_RESPONSE = 10;

    /// <summary>The size that screens are drawn for.</summary>
    public const float SIZE_WIDTH = 1920;

    /// <inheritdoc cref="SIZE_WIDTH"/>
    public const float SIZE_HEIGHT = 1080;

    /// <summary>How far the bars of the battle slide out of view.</summary>
    public const float SlideTopUiUpGap = 10;

    /// <summary>The rotation of a unit that faces left.</summary>
    public static readonly Quaternion FlipCharacter = new(0, 1, 0, 0);

    /// <summary>A developers' device: delays that only look good are left out.</summary>
    public static bool IsTestDevices { get; set; }

    /// <summary>Set by <see cref="PauseGame"/>.</summary>
    public static bool IsGamePause => throw new NotImplementedException();

    /// <summary>Stops game time and the sounds of the game; music and what the player does now go on.</summary>
    public static void PauseGame() => throw new NotImplementedException();

    public static void UnPauseGame() => throw new NotImplementedException();

    /// <summary>How fast game time passes.</summary>
    public static void SetTimeScale(float value) => throw new NotImplementedException();

    /// <summary>Asks whether to leave the game.</summary>
    public static void AskQuit() => throw new NotImplementedException();

    public static void QuitGame() => World.Quit();

    /// <summary>Who a guest is to the server.</summary>
    public static string CalculateGuestId() => throw new NotImplementedException();

    public static string GetVersion() => throw new NotImplementedException();

    /// <summary>Fills in "{0}" and the like. A broken text is told and comes back as it is.</summary>
    public static string Format(string format, params object?[] args) => throw new NotImplementedException();

    /// <summary>A count in few characters: 12.50K, 3M.</summary>
    public static string ConvertKMT(float num) => throw new NotImplementedException();

    public static string SetColorString(string inputValue, string hexColorStr) => $"<color=#{hexColorStr}>{inputValue}</color>";

    public static string GetMapName(int mapId) => Localize.GetLocalizedString($"map_name_{mapId}");

    public static string GetLocalizeTypeLevelMap(DifficultLevel typeMap) => throw new NotImplementedException();

    public static string NotificationComingSoon => Keys.FEATURE_IS_COMING_SOON.Localize();

    public static string UnlockWeeklyShop => Keys.WEEKLY_SHOP_UNLOCK.Localize();

    public static string UnlockTrialBoss => Keys.TRIAL_BOSS_UNLOCK.Localize();

    public static string UnlockArena => Keys.ARENA_UNLOCK.Localize();

    public static string NotificationFullBag => Keys.NOTIFICATION_FULL_BAG.Localize();
}

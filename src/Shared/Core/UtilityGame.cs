using System.Globalization;
using System.Numerics;

namespace Eightfold;

/// <summary>General constants and helpers.</summary>
public static partial class UtilityGame
{
    /// <summary>Unused. The maximum level is the last one in a hero's table.</summary>
    public const int MAX_HERO_LEVEL = 99;
    public const int MAX_EQUIPMENT_LEVEL = 20;

    /// <summary>Unused.</summary>
    public const int MAX_SKILL = 11;

    /// <summary>Unused.</summary>
    public const int MAX_STAGE_ID = 9;
    public const int MAX_STARS_PER_STAGE = 3;
    public const int STAGES_PER_MAP = 10;

    /// <summary>Unused.</summary>
    public const float SIZE_SPECIAL_SCALE = 1.5f;

    /// <summary>Unused. Requests have no timeout: they are sent again after a reconnection.</summary>
    public const float RESPONSE_TIMEOUT_SECONDS = 10;

    /// <summary>Maximum number of pending requests. The server remembers as many responses, in case a request is sent again.</summary>
    public const int MaxPendingRequests = 64;

    /// <summary>Unused. The engine defines the resolution that the screens are designed for.</summary>
    public const float DESIGN_WIDTH = 1920;

    /// <inheritdoc cref="DESIGN_WIDTH"/>
    public const float DESIGN_HEIGHT = 1080;

    /// <summary>Unused.</summary>
    public const float HudSlideDistance = 10;

    /// <summary>Rotation of a unit that faces left.</summary>
    public static readonly Quaternion FacingLeftRotation = new(0, 1, 0, 0);

    /// <summary>Returns the direction of an angle: 0 is right, a quarter turn is up.</summary>
    public static Vector2 RadianToVector2(float radian) => new(MathF.Cos(radian), MathF.Sin(radian));

    /// <inheritdoc cref="RadianToVector2"/>
    public static Vector2 DegreeToVector2(float degree) => RadianToVector2(float.DegreesToRadians(degree));

    /// <summary>Returns the game's version as "1.2.0".</summary>
    public static string GetVersion() => typeof(UtilityGame).Assembly.GetName().Version!.ToString(3);

    public static string FormatDollars(float price) => string.Create(CultureInfo.InvariantCulture, $"${price:0.##}");
}

using System.Globalization;
using System.Numerics;

namespace Eightfold;

/// <summary>What belongs to no single feature.</summary>
public static partial class UtilityGame
{
    public const int MAX_HERO_LEVEL = 99;
    public const int MAX_EQUIPMENT_LEVEL = 20;
    public const int MAX_SKILL = 11;
    public const int MAX_STAGE_ID = 9;
    public const int MAX_STAR_OF_STAGE = 3;
    public const int MAX_STAGE_IN_MAP = 10;
    public const float SIZE_SPECIAL_SCALE = 1.5f;

    /// <summary>Seconds that the server has for an answer.</summary>
    public const float TIME_WAIT_RESPONSE = 10;

    /// <summary>On their way at a time. For so many the server remembers what it answered, should they be sent again.</summary>
    public const int MostRequests = 64;

    /// <summary>The size that screens are drawn for.</summary>
    public const float SIZE_WIDTH = 1920;

    /// <inheritdoc cref="SIZE_WIDTH"/>
    public const float SIZE_HEIGHT = 1080;

    /// <summary>How far the bars of the battle slide out of view.</summary>
    public const float SlideTopUiUpGap = 10;

    /// <summary>The rotation of a unit that faces left.</summary>
    public static readonly Quaternion FlipCharacter = new(0, 1, 0, 0);

    /// <summary>The direction of an angle: 0 is right, a quarter turn up.</summary>
    public static Vector2 RadianToVector2(float radian) => new(MathF.Cos(radian), MathF.Sin(radian));

    /// <inheritdoc cref="RadianToVector2"/>
    public static Vector2 DegreeToVector2(float degree) => RadianToVector2(float.DegreesToRadians(degree));

    /// <summary>"1.2.0".</summary>
    public static string GetVersion() => typeof(UtilityGame).Assembly.GetName().Version!.ToString(3);

    public static string PriceInDollars(float price) => string.Create(CultureInfo.InvariantCulture, $"${price:0.##}");
}

namespace Eightfold;

/// <summary>What tells the editions of the program apart outside of the game.</summary>
public static class BuildEditionConstants
{
    public const string FREE_STORE_VERSION = "free";
    public const string PREMIUM_STORE_VERSION = "premium";

    /// <summary>The pictures of which the program's icon consists, the rear one first. All editions have the same.</summary>
    public static readonly string[] IconLayers = ["icon/build_icon_background", "icon/build_icon_foreground"];
}

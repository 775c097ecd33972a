namespace Eightfold;

/// <summary>How the program looks outside of its window.</summary>
public static class BuildEditionConstants
{
    /// <summary>The pictures of which the program's icon consists, the rear one first. All editions have the same.</summary>
    public static readonly string[] IconLayers = ["icon/build_icon_background", "icon/build_icon_foreground"];
}

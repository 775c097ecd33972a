namespace Eightfold;

public static class ProgramIcon
{
    /// <summary>Images that make up the program's icon, from back to front. They are the same in all editions.</summary>
    public static readonly string[] Layers = ["icon/build_icon_background", "icon/build_icon_foreground"];
}

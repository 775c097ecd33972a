namespace Eightfold;

/// <summary>The picture of each land of the campaign. They are large: only what is looked at gets painted.</summary>
public static class LandPicture
{
    private static readonly string[] Names = ["forest", "ice", "ash", "fields", "sands", "crypt"];

    public static Sprite Of(int map) => World.Assets.Sprite($"map/{Names[Math.Max(0, map - 1) % Names.Length]}")!;
}

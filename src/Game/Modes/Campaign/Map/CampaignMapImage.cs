namespace Eightfold;

/// <summary>Images of the campaign's maps. They are large, so each is loaded only when it's shown.</summary>
public static class CampaignMapImage
{
    private static readonly string[] ImageNames = ["forest", "ice", "ash", "fields", "sands", "crypt"];

    public static Sprite Of(int mapId) => World.Assets.Sprite($"map/{ImageNames[Math.Max(0, mapId - 1) % ImageNames.Length]}")!;
}

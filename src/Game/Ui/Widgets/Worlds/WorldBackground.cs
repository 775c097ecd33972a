namespace Eightfold;

/// <summary>Scenery of the world where the next battle takes place, as the background of a screen.</summary>
public sealed class WorldBackground : SceneComponent
{
    private static readonly string[] Layers = ["sky", "far", "haze", "mid", "near"];

    /// <summary>World and typical enemy of each map.</summary>
    private static readonly (string World, string Enemy)[] Maps =
        [("forest", "walker"), ("ice", "freezer"), ("ash", "burner"), ("fields", "scarecrow"), ("sands", "mummy"), ("crypt", "armoredsoul")];

    /// <summary>One image per layer, the furthest first.</summary>
    [FromTemplate] private Image[] Pictures { get; set; } = [];

    /// <summary>Shown instead of the images for maps that have a world template.</summary>
    [FromTemplate] private ParallaxBackground Scenery { get; set; } = null!;

    /// <summary>Returns the name of the typical enemy of a map.</summary>
    public static string EnemyOf(int mapId) => Maps[(mapId - 1) % Maps.Length].Enemy;

    public void Show(int mapId) => Show(Maps[(mapId - 1) % Maps.Length].World);

    /// <summary>
    /// Shows the world of a mode. Arena and tower have their own. For all other modes, it is the world of the player's
    /// current campaign map.
    /// </summary>
    public void Show(TypeMode mode)
    {
        var stage = DataAccountPlayer.PlayerCampaign?.NewestClearedStage ?? 0;
        if (mode == TypeMode.PVPMode) Show("arena");
        else if (mode == TypeMode.TowerMode) Show("tower");
        else Show(Math.Max(1, CampaignHelper.ExpandFullStageId(stage).MapId));
    }

    /// <param name="mapName">
    /// Map name as in the stage tables. If no world has this name, the part before "_" is used: "Videvu_2" shows the
    /// world "videvu".
    /// </param>
    public void ShowMap(string mapName)
    {
        var name = mapName.ToLowerInvariant();
        Scenery.Object.ActiveSelf = true;
        Scenery.Show(World.Assets.GetOptional<Template>($"worlds/{name}") is null ? name.Split('_')[0] : name);
    }

    private void Show(string name)
    {
        Scenery.Object.ActiveSelf = false;
        foreach (var (i, layer) in Layers.Index()) Pictures[i].Sprite = World.Assets.Sprite($"worlds/{name}/{layer}");
    }
}

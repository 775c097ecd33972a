namespace Eightfold;

/// <summary>The world of a fight, layer by layer, behind those who are about to go there.</summary>
public sealed class WorldPicture : SceneComponent
{
    private static readonly string[] Layers = ["sky", "far", "haze", "mid", "near"];

    /// <summary>By map, and who is to be met there.</summary>
    private static readonly (string World, string Enemy)[] Maps =
        [("forest", "walker"), ("ice", "freezer"), ("ash", "burner"), ("fields", "scarecrow"), ("sands", "mummy"), ("crypt", "armoredsoul")];

    /// <summary>One for each layer, the furthest first.</summary>
    [FromTemplate] private Image[] Pictures { get; set; } = [];

    /// <summary>Instead of them, for grounds that have a world of their own.</summary>
    [FromTemplate] private LandView Scenery { get; set; } = null!;

    public static string EnemyOf(int map) => Maps[(map - 1) % Maps.Length].Enemy;

    public void Show(int map) => Show(Maps[(map - 1) % Maps.Length].World);

    /// <summary>Some modes are at home somewhere; the others take place where the campaign has come to.</summary>
    public void Show(TypeMode mode)
    {
        var stage = DataAccountPlayer.PlayerCampaign?.Stage ?? 0;
        if (mode == TypeMode.PVPMode) Show("arena");
        else if (mode == TypeMode.TowerMode) Show("tower");
        else Show(Math.Max(1, CampaignHelper.ExpandFullStageId(stage).MapId));
    }

    /// <param name="ground">A map as those who plan stages name it: "Videvu_2" lies in the world of Videvu, "Seasons_Winter" is one itself.</param>
    public void ShowGround(string ground)
    {
        var name = ground.ToLowerInvariant();
        Scenery.Object.ActiveSelf = true;
        Scenery.Show(World.Assets.GetOptional<Template>($"worlds/{name}") is null ? name.Split('_')[0] : name);
    }

    private void Show(string name)
    {
        Scenery.Object.ActiveSelf = false;
        foreach (var (i, layer) in Layers.Index()) Pictures[i].Sprite = World.Assets.Sprite($"worlds/{name}/{layer}");
    }
}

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

    private void Show(string name)
    {
        foreach (var (i, layer) in Layers.Index()) Pictures[i].Sprite = World.Assets.Sprite($"worlds/{name}/{layer}");
    }
}

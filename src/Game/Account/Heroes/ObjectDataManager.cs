namespace Eightfold;

/// <summary>Which heroes there are to play, and things that many screens and battles share.</summary>
public sealed class ObjectDataManager : SingletonMonoDontDestroy<ObjectDataManager>
{
    private static readonly (int HeroId, FeatureType Gate)[] LaterHeroes =
    [
        (3, FeatureType.HERO_RUZIRO), (4, FeatureType.HERO_ZEZOZIR), (5, FeatureType.HERO_SIX),
        (6, FeatureType.HERO_SEVEN), (7, FeatureType.HERO_EIGHT),
    ];

    private readonly List<int> _heroes = [0, 1, 2];

    /// <summary>The ids of the heroes that can be played: the first three, and those that the server has let in.</summary>
    public IReadOnlyList<int> ListHeroId
    {
        get
        {
            _heroes.RemoveRange(3, _heroes.Count - 3);
            foreach (var (heroId, gate) in LaterHeroes)
                if (DataAccountPlayer.ServerFeatureManager.IsOpen(gate))
                    _heroes.Add(heroId);
            return _heroes;
        }
    }

    public int NumberHero => ListHeroId.Count;

    /// <summary>For pictures of what is locked or used up; it works under masks too.</summary>
    public Material? GrayGraphicMaterialAndMask { get; set; }

    /// <summary>A new copy of a template below "Accessory", or null where there is none.</summary>
    public SceneObject? GetAccessory(string name) => World.Assets.GetOptional<Template>("Accessory/" + name)?.Create();
}

namespace Eightfold;

/// <summary>Ids of the playable heroes, and a few assets that many screens and battles share.</summary>
public sealed class ObjectDataManager : PersistentSingleton<ObjectDataManager>
{
    private static readonly (int HeroId, FeatureType Feature)[] ServerGatedHeroes =
    [
        (3, FeatureType.HERO_RUZIRO), (4, FeatureType.HERO_ZEZOZIR), (5, FeatureType.HERO_SIX),
        (6, FeatureType.HERO_SEVEN), (7, FeatureType.HERO_EIGHT),
    ];

    private readonly List<int> _heroIds = [0, 1, 2];

    /// <summary>Ids of the playable heroes: the first three, and those whose feature the server has activated.</summary>
    public IReadOnlyList<int> HeroIds
    {
        get
        {
            _heroIds.RemoveRange(3, _heroIds.Count - 3);
            foreach (var (heroId, feature) in ServerGatedHeroes)
                if (DataAccountPlayer.ServerFeatureManager.IsOpen(feature))
                    _heroIds.Add(heroId);
            return _heroIds;
        }
    }

    public int HeroCount => HeroIds.Count;

    /// <summary>Grayscale material for images of locked or used-up items. Also works under masks.</summary>
    public Material? GrayscaleMaterial { get; set; }

    /// <summary>Instantiates a template from the folder "Accessory"; null if there is none.</summary>
    public SceneObject? CreateAccessory(string name) => World.Assets.GetOptional<Template>("Accessory/" + name)?.Create();
}

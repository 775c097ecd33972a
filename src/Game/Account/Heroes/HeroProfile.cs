namespace Eightfold;

/// <summary>A hero's name, description and images. The images are in <c>art/heroes</c>.</summary>
public sealed class HeroProfile : SheetAsset<HeroProfile>
{
    /// <summary>Text key of the hero's name, which is also the name of the image folder.</summary>
    public string NameKey { get; private set; } = "";

    /// <summary>Text key of the hero's description.</summary>
    public string DescriptionKey { get; private set; } = "";

    public Sprite? Icon => LoadSprite("icon");

    /// <summary>Background of the icon.</summary>
    public Sprite? IconBackground => LoadSprite("background");

    public Sprite? SquareIcon => LoadSprite("square");

    /// <summary>Icon of the hero's class.</summary>
    public Sprite? ClassIcon => LoadSprite("class");

    public Sprite? Banner => LoadSprite("banner");

    public Sprite? RhombusIcon => LoadSprite("rhombus");

    public string GetLocalizedName() => NameKey.Localize();

    protected override void LoadData(List<SheetRow> rows)
    {
        NameKey = rows[0].String("hero_name");
        DescriptionKey = rows[0].String("description");
    }

    private Sprite? LoadSprite(string kind) => World.Assets.Sprite($"heroes/{NameKey}/{kind}");
}

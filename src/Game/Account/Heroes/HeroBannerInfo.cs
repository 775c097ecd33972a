namespace Eightfold;

/// <summary>How a hero is presented: name, words and pictures, which lie under art/heroes.</summary>
public sealed class HeroBannerInfo : SheetAsset<HeroBannerInfo>
{
    /// <summary>A text key, and the folder of the pictures.</summary>
    public string HeroName { get; private set; } = "";

    /// <summary>A text key.</summary>
    public string Description { get; private set; } = "";

    public Sprite? Icon => Picture("icon");

    /// <summary>What stands behind the icon.</summary>
    public Sprite? BgAvatar => Picture("background");

    public Sprite? IconSquare => Picture("square");

    /// <summary>The way of fighting.</summary>
    public Sprite? IconClass => Picture("class");

    public Sprite? Banner => Picture("banner");

    public Sprite? RhombusIcon => Picture("rhombus");

    public string GetHeroNameLocalized() => HeroName.Localize();

    protected override void LoadData(List<SheetRow> rows)
    {
        HeroName = rows[0].String("hero_name");
        Description = rows[0].String("description");
    }

    private Sprite? Picture(string kind) => World.Assets.Sprite($"heroes/{HeroName}/{kind}");
}

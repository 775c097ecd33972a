namespace Eightfold;

/// <summary>A hero's name, description and images. The images are in <c>art/heroes</c>.</summary>
public sealed class HeroBannerInfo : SheetAsset<HeroBannerInfo>
{
    /// <summary>Text key; also the name of the image folder.</summary>
    public string HeroName { get; private set; } = "";

    /// <summary>A text key.</summary>
    public string Description { get; private set; } = "";

    public Sprite? Icon => LoadSprite("icon");

    /// <summary>Background of the icon.</summary>
    public Sprite? BgAvatar => LoadSprite("background");

    public Sprite? IconSquare => LoadSprite("square");

    /// <summary>Icon of the hero's class.</summary>
    public Sprite? IconClass => LoadSprite("class");

    public Sprite? Banner => LoadSprite("banner");

    public Sprite? RhombusIcon => LoadSprite("rhombus");

    public string GetHeroNameLocalized() => HeroName.Localize();

    protected override void LoadData(List<SheetRow> rows)
    {
        HeroName = rows[0].String("hero_name");
        Description = rows[0].String("description");
    }

    private Sprite? LoadSprite(string kind) => World.Assets.Sprite($"heroes/{HeroName}/{kind}");
}

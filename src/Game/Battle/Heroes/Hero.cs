/*
 * Holds the icon names of a single hero, taken from a sheet that the loader finds by hero id.
 */
namespace Eightfold;

/// <summary>How a hero's basic actions look on their buttons.</summary>
public sealed class Hero : SheetAsset<Hero>
{
    public string IconAttack { get; private set; } = "";

    public string IconDash { get; private set; } = "";

    public string IconJump { get; private set; } = "";

    public static Hero Of(int heroId) => Loaders.Hero.Get<Hero>(heroId)!;

    protected override void LoadData(List<SheetRow> rows)
    {
        // Only the first row is read, so the sheet needs at least one; an empty list throws here.
        var row = rows[0];
        (IconAttack, IconDash, IconJump) = (row.String("icon_attack"), row.String("icon_dash"), row.String("icon_jump"));
    }
}

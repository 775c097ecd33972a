namespace Eightfold;

/// <summary>A hero as menus show one: at ease, in the costume and with the weapon of the account.</summary>
public sealed class SkinGraphicUIPlayer : SceneComponent
{
    /// <summary>How he stands: "proud" has a foot on a stone.</summary>
    public string Stance { get; set; } = "home";

    [FromTemplate] private Skeleton Skeleton { get; set; } = null!;

    /// <param name="isHaveAppear">The hero drops in, instead of standing there.</param>
    /// <param name="previewHero">Shown in place of the account's own: a costume or a weapon that it doesn't have, for example.</param>
    public void Show(int heroId, bool isHaveAppear = false, PlayerHero? previewHero = null)
    {
        Skeleton.Dress(previewHero ?? DataAccountPlayer.PlayerHeroes?.GetPlayerHero(heroId) ?? new PlayerHero(heroId));
        if (!isHaveAppear)
        {
            if (Skeleton.Playing(0) != Stance) Skeleton.Set(0, Stance, loop: true);
            return;
        }
        Skeleton.Set(0, "appear");
        Skeleton.Queue(0, Stance, loop: true);
    }
}

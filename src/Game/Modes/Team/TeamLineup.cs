namespace Eightfold;

/// <summary>Animated heroes of a team side by side, the first in front.</summary>
public sealed class TeamLineup : SceneComponent
{
    [FromTemplate] private UiHeroFigure[] Heroes { get; set; } = [];

    public void Show(IReadOnlyList<PlayerHero> team)
    {
        for (var i = 0; i < Heroes.Length; i++)
        {
            Heroes[i].Object.ActiveSelf = i < team.Count;
            if (i < team.Count) Heroes[i].Show(team[i].HeroId, previewHero: team[i]);
        }
    }
}

namespace Eightfold;

/// <summary>Animated heroes of a team side by side, the first in front.</summary>
public sealed class TeamLineup : SceneComponent
{
    [FromTemplate] private UiHeroFigure[] Heroes { get; set; } = [];

    /// <summary>Shown if a place is empty and the player has a hero for it.</summary>
    [FromTemplate] private SceneObject? EmptySlotHint { get; set; }

    public void Show(IReadOnlyList<PlayerHero> team)
    {
        for (var i = 0; i < Heroes.Length; i++)
        {
            Heroes[i].Object.ActiveSelf = i < team.Count;
            if (i < team.Count) Heroes[i].Show(team[i].HeroId, previewHero: team[i]);
        }
        if (EmptySlotHint.OrNull() is { } hint) hint.ActiveSelf = team.Count < Math.Min(Heroes.Length, DataAccountPlayer.PlayerHeroes?.Heroes.Count ?? 0);
    }
}

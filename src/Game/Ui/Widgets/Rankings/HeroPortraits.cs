namespace Eightfold;

/// <summary>Portraits of a player's heroes, each with a border in the hero's colour.</summary>
public sealed class HeroPortraits : SceneComponent
{
    [FromTemplate] private Image[] Faces { get; set; } = [];

    public void Show(IReadOnlyList<PlayerHero>? heroes)
    {
        for (var i = 0; i < Faces.Length; i++)
        {
            var hero = heroes?.ElementAtOrDefault(i);
            Faces[i].Object.ActiveSelf = hero is not null;
            if (hero is null) continue;
            Faces[i].Sprite = HeroProfile.Of(hero.HeroId).SquareIcon;
            Faces[i].Object.Child("edge")!.Get<Image>()!.Color = HeroColorTable.Of(hero.HeroId);
        }
    }
}

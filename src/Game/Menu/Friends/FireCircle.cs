namespace Eightfold;

/// <summary>Friends who are online, standing around the camp fire. Each is shown as the hero on his avatar.</summary>
public sealed class FireCircle : SceneComponent
{
    [FromTemplate] private SceneObject[] Places { get; set; } = [];
    [FromTemplate] private SkinGraphicUIPlayer[] Figures { get; set; } = [];
    [FromTemplate] private Text[] Names { get; set; } = [];

    public void Show()
    {
        var here = DataAccountPlayer.PlayerFriendBox?.Friends.Values.Where(friend => friend.IsOnline()).Order().Take(Places.Length).ToList() ?? [];
        for (var i = 0; i < Places.Length; i++)
        {
            Places[i].ActiveSelf = i < here.Count;
            if (i >= here.Count) continue;
            var hero = here[i].Avatar % PlayerHeroes.PlayableCount;
            Figures[i].Show(hero, previewHero: new PlayerHero(hero));
            Names[i].Content = RichText.Escape(here[i].FriendName);
        }
    }
}

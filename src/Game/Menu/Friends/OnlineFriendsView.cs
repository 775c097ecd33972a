namespace Eightfold;

/// <summary>Friends who are online, standing around the camp fire. Each is shown as the hero of the friend's avatar.</summary>
public sealed class OnlineFriendsView : SceneComponent
{
    [FromTemplate] private SceneObject[] Positions { get; set; } = [];
    [FromTemplate] private UiHeroFigure[] Figures { get; set; } = [];
    [FromTemplate] private Text[] Names { get; set; } = [];

    public void Show()
    {
        var onlineFriends = DataAccountPlayer.PlayerFriendBox?.Friends.Values.Where(friend => friend.IsOnline()).Order().Take(Positions.Length).ToList() ?? [];
        for (var i = 0; i < Positions.Length; i++)
        {
            Positions[i].ActiveSelf = i < onlineFriends.Count;
            if (i >= onlineFriends.Count) continue;
            var heroId = onlineFriends[i].AvatarId % PlayerHeroes.PlayableCount;
            Figures[i].Show(heroId, previewHero: new PlayerHero(heroId));
            Names[i].Content = RichText.Escape(onlineFriends[i].FriendName);
        }
    }
}

namespace Eightfold;

/// <summary>Tells the player that he belongs to another guild than before: also when somebody else wished so, and he was in a battle.</summary>
public sealed class GuildNews : SceneComponent
{
    /// <summary>The guild that he last knew as his own, by its name; and who he was.</summary>
    private (long Player, string? Guild) _known;

    protected override void OnCreated() => AccountSignals.GetDataPlayer.ListenAlways(this, answer =>
    {
        if (answer.Data.ContainsKey(PlayerDataType.GUILD_BASIC_INFO)) Compare();
    });

    private void Compare()
    {
        var before = _known;
        _known = (NetworkController.ConnectionHandler?.PlayerId ?? 0, DataAccountPlayer.PlayerGuild?.GuildDetail?.GuildName);
        if (before.Player != _known.Player || before.Guild == _known.Guild) return;
        AndroidUtils.ShowToast(UtilityGame.Format((_known.Guild is null ? "guild_left" : "guild_joined").Localize(),
            RichText.Escape(_known.Guild ?? before.Guild!)));
    }
}

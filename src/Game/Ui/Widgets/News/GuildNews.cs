namespace Eightfold;

/// <summary>Shows a toast when the player has joined or left a guild, also if another player decided it or if it happened during a battle.</summary>
public sealed class GuildNews : SceneComponent
{
    /// <summary>Player id and guild name at the last check.</summary>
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

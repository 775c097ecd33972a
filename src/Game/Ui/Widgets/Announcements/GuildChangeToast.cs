namespace Eightfold;

/// <summary>Shows a toast when the player has joined or left a guild, also if another player decided it or if it happened during a battle.</summary>
public sealed class GuildChangeToast : SceneComponent
{
    /// <summary>Player id and guild name at the last check.</summary>
    private (long Player, string? Guild) _lastKnown;

    protected override void OnCreated() => AccountSignals.PartsRequestAnswered.ListenDespiteErrors(this, answer =>
    {
        if (answer.Data.ContainsKey(PlayerDataType.GUILD_BASIC_INFO)) ShowChange();
    });

    private void ShowChange()
    {
        var previous = _lastKnown;
        _lastKnown = (NetworkController.ConnectionHandler?.PlayerId ?? 0, DataAccountPlayer.PlayerGuild?.GuildDetail?.GuildName);
        if (previous.Player != _lastKnown.Player || previous.Guild == _lastKnown.Guild) return;
        Toasts.Show(UtilityGame.Format((_lastKnown.Guild is null ? "guild_left" : "guild_joined").Localize(),
            RichText.Escape(_lastKnown.Guild ?? previous.Guild!)));
    }
}

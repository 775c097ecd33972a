namespace Eightfold;

/// <summary>Extension members of Survival 2 that need the local player.</summary>
public static class Survival2Extensions
{
    extension(Survival2Tables)
    {
        /// <summary>Tables of the variant that the local player gets in this season.</summary>
        public static Survival2Tables Current => Survival2Tables.Of(PlayerContext.Local);
    }

    extension(PlayerSurvival2 run)
    {
        /// <summary>Whether the event is running and the run belongs to its current season. If the run is older, requests the new one.</summary>
        public bool CanPlay()
        {
            if (DataAccountPlayer.PlayerEventTimes.GetRun(GameEventType.SURVIVAL2) is not { } time || !time.IsRunning()) return false;
            if (run.CurrentSeason == time.Season) return true;
            AccountDataHandler.RequestParts(PlayerDataType.SURVIVAL2, PlayerDataType.BASIC_INFO);
            return false;
        }
    }
}

namespace Eightfold;

/// <summary>Extension members of Survival 2 that need the local player.</summary>
public static class Survival2Extensions
{
    extension(Survival2DataCollection)
    {
        /// <summary>Tables of the variant that the local player gets in this season.</summary>
        public static Survival2DataCollection Current => Survival2DataCollection.Of(PlayerContext.Local);
    }

    extension(PlayerSurvival2 run)
    {
        /// <summary>Whether the event is running and the run belongs to its current season. If the run is older, requests the new one.</summary>
        public bool CanPlay()
        {
            if (DataAccountPlayer.PlayerEventTimes.GetEventTime(GameEventType.SURVIVAL2) is not { } time || !time.IsInTime()) return false;
            if (run.CurrentSeason == time.Season) return true;
            AccountDataHandler.GetPlayerData(PlayerDataType.SURVIVAL2, PlayerDataType.BASIC_INFO);
            return false;
        }
    }
}

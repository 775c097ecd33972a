namespace Eightfold;

/// <summary>The ladder of waves as the player meets it.</summary>
public static class OwnSurvival2
{
    extension(Survival2DataCollection)
    {
        /// <summary>Those that this client's player meets.</summary>
        public static Survival2DataCollection Current => Survival2DataCollection.Of(PlayerContext.Local);
    }

    extension(PlayerSurvival2 run)
    {
        /// <summary>Whether this season's event runs and this run belongs to it; an old one is asked for anew.</summary>
        public bool CanPlay()
        {
            if (DataAccountPlayer.PlayerEventTimes.GetEventTime(GameEventType.SURVIVAL2) is not { } time || !time.IsInTime()) return false;
            if (run.CurrentSeason == time.Season) return true;
            AccountDataHandler.GetPlayerData(PlayerDataType.SURVIVAL2, PlayerDataType.BASIC_INFO);
            return false;
        }
    }
}

namespace Eightfold;

/// <summary>Online state of friends, claiming of mails, and age of cached data.</summary>
public static class SocialExtensions
{
    /// <summary>Friends count as online for this number of seconds after their last activity.</summary>
    private const int OnlineTimeoutSeconds = 180;

    /// <summary>Maximum age of the friend list in seconds. An older one has to be reloaded.</summary>
    private const int FriendListMaxAgeSeconds = 179;

    extension(PlayerFriend friend)
    {
        /// <summary>At least 0, because the server's clock may be slightly ahead.</summary>
        private long SecondsSinceLastActivity => Math.Max(0, GameManager.GetCurrentTime() - friend.LastLoginTime);

        public bool IsOnline() => friend.SecondsSinceLastActivity < OnlineTimeoutSeconds;

        public string FormatLastActivity() => friend.SecondsSinceLastActivity switch
        {
            < 3600 => friend.FormatAgo(TextKeys.MIN_AGO_FORMAT, 60),
            < TimeHelper.SecondsInDay => friend.FormatAgo(TextKeys.HOURS_AGO_FORMAT, 3600),
            < 2592000 => friend.FormatAgo(TextKeys.DAY_AGO_FORMAT, TimeHelper.SecondsInDay),
            _ => friend.FormatAgo(TextKeys.MONTH_AGO_FORMAT, 2592000),
        };

        private string FormatAgo(string key, int unitSeconds) => UtilityGame.Format(key.Localize(), friend.SecondsSinceLastActivity / unitSeconds);
    }

    extension(PlayerFriendBox box)
    {
        /// <summary>Whether the friend list is too old and has to be reloaded.</summary>
        public bool IsOutdated() => GameManager.GetCurrentTime() - box.ReceivedTime > FriendListMaxAgeSeconds;
    }

    extension(PlayerMailbox box)
    {
        /// <summary>
        /// Adds the attachments of the claimed mails. The response has the gear of all mails together. A repeated
        /// response has no effect.
        /// </summary>
        public void Claim(MailClaimInbound response)
        {
            var claimed = box.GeneralMails.FindAll(mail => mail.State != mail.FinalState && response.MailIds.Contains(mail.Id));
            foreach (var mail in claimed) mail.State = mail.FinalState;
            if (!claimed.Exists(mail => mail.HasAttachment)) return;
            var attachments = claimed.SelectMany(mail => mail.ResourceRewards).Select(attachment => attachment.ToResource());
            ResourcesUtil.Instance.ReceiveAndShow(new FullReward
            {
                Equipment = response.EquipmentList, Resources = Resource.Combine(DataAccountPlayer.Account.ReplaceDuplicateCostumes(attachments)),
            });
        }
    }

    extension<TRow>(RankingBoard<TRow> board) where TRow : RankingRow
    {
        public bool ContainsLocalPlayer() => board.RankingList.Exists(row => row.PlayerId == NetworkController.ConnectionHandler?.PlayerId);
    }

    extension(ExpiringData record)
    {
        /// <summary>Sets the time in seconds until the data has to be reloaded.</summary>
        public void ExpireAfter(long seconds) => record.ExpireTime = GameManager.GetCurrentTime() + seconds;

        public bool NeedsReload() => record.NeedsRefresh || GameManager.GetCurrentTime() > record.ExpireTime;
    }
}

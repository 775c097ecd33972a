namespace Eightfold.Server.Tests;

/// <summary>The letters, as they are read.</summary>
public sealed class MailScreenTests : PlayerInHub
{
    /// <summary>Although it would come first.</summary>
    [Fact]
    public void ALetterThatComesMeanwhileDoesntTakeTheOpenOneAway()
    {
        Fetch(PlayerDataType.MAIL);
        var screen = MainMenuCanvas.Open<ModuleUIMail>(MainMenuPanelType.MailScreen)!.Object;
        var (subject, letters) = (screen.Child("letter/subject")!.Get<Text>()!, In<MailRow>(screen).Count);
        var read = subject.Content;
        Change(account => Server.Mails.Send(account, new PlayerMail
        {
            Subject = "mail_arena", SenderName = "Somebody", DayExpire = 1, ResourcesRewards = [Reward.Of(new Resource(TypeResources.Money, (int)MoneyType.Gem, 1))],
        }));
        Game.StepUntil(() => In<MailRow>(screen).Count == letters + 1);
        Assert.Equal(read, subject.Content);
    }
}

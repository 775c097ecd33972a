namespace Eightfold;

/// <summary>Button beside a player in lists, only in test mode: makes that player send a friend request to the local player.</summary>
public sealed class FakeFriendRequestButton : SceneComponent
{
    [FromTemplate] private Button ButtonFakeRequest { get; set; } = null!;

    protected override void OnCreated() =>
        ButtonFakeRequest.Clicked.Add(_ => CheatDataHandler.Execute(CheatDataType.FAKE_REQUEST_FRIEND, Object.GetInParents<FriendElement>()!.FriendId));

    protected override void OnActivated() => ButtonFakeRequest.Object.ActiveSelf = GameManager.Instance.IsTestModeOn;
}

namespace Eightfold;

/// <summary>In test mode, strangers in the lists of players have a button: whoever it belongs to asks the player for friendship.</summary>
public sealed class FakeRequest : SceneComponent
{
    [FromTemplate] private Button ButtonFakeRequest { get; set; } = null!;

    protected override void OnCreated() =>
        ButtonFakeRequest.Clicked.Add(_ => CheatDataHandler.Change(CheatDataType.FAKE_REQUEST_FRIEND, Object.GetInParents<FriendElement>()!.FriendId));

    protected override void OnActivated() => ButtonFakeRequest.Object.ActiveSelf = GameManager.Instance.IsTest;
}

namespace Eightfold;

/// <summary>All that developers can have changed in their account, each as a row with its values.</summary>
public sealed class CheatBoard : SceneComponent
{
    private int _asked;

    [FromTemplate] private SceneObject Rows { get; set; } = null!;

    /// <summary>Opens it over everything.</summary>
    public static void Open() => World.Assets.Template("ui/developer/cheat_board")!.Create();

    /// <summary>Called by the button.</summary>
    public void Close() => Object.Destroy();

    /// <summary>Called by the button.</summary>
    public void OfferCards()
    {
        Close();
        Survival2Handler.GetFakeBuffCard();
    }

    protected override void OnCreated()
    {
        foreach (var request in CheatRequest.All)
            World.Assets.Template("ui/developer/cheat_row")!.Create(Rows.Transform).Get<CheatRow>()!.Show(request, values => Ask(request, values));
    }

    /// <summary>What came of several changes is fetched once, after the last, whether or not all were made.</summary>
    private void Ask(CheatRequest request, long[] values)
    {
        _asked++;
        Requests.AskQuietly<LogicCodeInBound>(OpCode.FAKE_DATA, request.With(values), answer =>
        {
            AndroidUtils.ShowToast(answer.IsSuccess ? $"{request.Kind}: done" : $"{request.Kind}: {answer.LogicCode}");
            if (--_asked == 0) AccountDataHandler.GetPlayerData(Enum.GetValues<PlayerDataType>());
        });
    }
}

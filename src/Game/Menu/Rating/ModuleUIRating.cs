namespace Eightfold;

/// <summary>Popup that asks for a rating in the store or for written feedback, after the player has had a success.</summary>
public sealed class ModuleUIRating : AnimatedPanel
{
    private RatingType _currentType;

    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text Description { get; set; } = null!;
    [FromTemplate] private SceneObject StoreDecoration { get; set; } = null!;
    [FromTemplate] private SceneObject NewStoreDecoration { get; set; } = null!;
    [FromTemplate] private Text YesText { get; set; } = null!;

    private static PlayerLocalData LocalData => PlayerLocalData.Instance;

    public void Init(RatingType ratingType)
    {
        _currentType = ratingType;
        var isStore = ratingType == RatingType.Store;
        // The server runs an A/B test with two texts.
        var isNewText = isStore && DataAccountPlayer.ServerFeatureManager.IsOpen(FeatureType.RATING_NEW);
        Title.Key = isStore ? "rating" : "facebook_rating";
        Description.Key = isNewText ? "rating_description_new" : isStore ? "rating_description" : "facebook_rating_description";
        YesText.Key = isStore ? "rate" : "write_to_us";
        StoreDecoration.ActiveSelf = isStore && !isNewText;
        NewStoreDecoration.ActiveSelf = isNewText;
    }

    public void OnClickYes()
    {
        OnClickNo();
        if (_currentType == RatingType.Store) GameApp.OpenRating(() => Toasts.Show("rating_thanks".Localize()));
        else if (WebPages.Has("support")) WebPages.OpenSupportForm();
        else MainMenuCanvas.Open(PanelType.FeedbackPopup);
    }

    /// <summary>Any answer is final: the player isn't asked again.</summary>
    public void OnClickNo()
    {
        if (_currentType == RatingType.Store) LocalData.MayAskForRating = false;
        else LocalData.MayAskForFacebookRating = false;
        Close();
    }

    /// <summary>Doesn't ask again until the player's next success.</summary>
    protected override void OnHide()
    {
        if (_currentType == RatingType.Store) LocalData.HasReasonForRating = false;
        else LocalData.HasReasonForFacebookRating = false;
        LocalData.Save();
    }
}

public enum RatingType { Store, Facebook }

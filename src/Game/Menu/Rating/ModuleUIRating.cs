namespace Eightfold;

/// <summary>Asks players who have just had a good moment what they think: for stars in the store, or for a few words.</summary>
public sealed class ModuleUIRating : AnimatorUGUIPanel
{
    private RatingType _currentType;

    [FromTemplate] private Text TitleName { get; set; } = null!;
    [FromTemplate] private Text Description { get; set; } = null!;
    [FromTemplate] private SceneObject StoreDecors { get; set; } = null!;
    [FromTemplate] private SceneObject StoreDecorsNew { get; set; } = null!;
    [FromTemplate] private Text YesText { get; set; } = null!;

    private static PlayerLocalData Answers => PlayerLocalData.Instance;

    public void Init(RatingType ratingType)
    {
        _currentType = ratingType;
        var isStore = ratingType == RatingType.Store;
        // The server tries which words move more players.
        var isNew = isStore && DataAccountPlayer.ServerFeatureManager.IsOpen(FeatureType.RATING_NEW);
        TitleName.Key = isStore ? "rating" : "facebook_rating";
        Description.Key = isNew ? "rating_description_new" : isStore ? "rating_description" : "facebook_rating_description";
        YesText.Key = isStore ? "rate" : "write_to_us";
        StoreDecors.ActiveSelf = isStore && !isNew;
        StoreDecorsNew.ActiveSelf = isNew;
    }

    public void OnClickYes()
    {
        OnClickNo();
        if (_currentType == RatingType.Store) World.Device.Services.Review.RequestRating(() => AndroidUtils.ShowToast("rating_thanks".Localize()));
        else if (Pages.Has("support")) Pages.OpenFormSupport();
        else MainMenuCanvas.Open(MainMenuPanelType.LogPanel);
    }

    /// <summary>Nobody is asked again who has answered.</summary>
    public void OnClickNo()
    {
        if (_currentType == RatingType.Store) Answers.CanShowRatingPermanent = false;
        else Answers.CanShowFacebookRatingPermanent = false;
        Close();
    }

    /// <summary>The next time takes another good moment.</summary>
    protected override void OnHide()
    {
        if (_currentType == RatingType.Store) Answers.CanShowRatingDaily = false;
        else Answers.CanShowFacebookRatingDaily = false;
        Answers.Save();
    }
}

public enum RatingType { Store, Facebook }

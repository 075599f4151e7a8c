namespace Vantrel.Game;

/// <summary>What a manager sees and may do by his level and by the tutorial that the server has chosen for him.</summary>
public abstract partial class BaseController
{
    /// <summary>Explains the page to a manager who is new to it.</summary>
    protected InPageTutorialController tutorial => field ??= new(this);

    int sub_tutorial_type => game.current_user_data?.sub_tutorial_type ?? 0;

    protected bool isUserNewBie() => isUserNewBie(game.current_user_data);
    protected static bool isUserNewBie(CurrentUserData? current_user_data) => current_user_data is { manager_level: < 6 };

    protected bool isTutorialTypeJ() => sub_tutorial_type == 10;
    protected bool isTutorialTypeN() => sub_tutorial_type > 13;
    protected bool isTutorialTypeP() => sub_tutorial_type > 15;
    protected bool isTutorialTypeQ() => sub_tutorial_type > 16;
    protected bool isTutorialTypeR() => sub_tutorial_type == 20;
    protected bool isTutorialTypeU() => sub_tutorial_type == 21;
    protected bool isTutorialTypeV() => sub_tutorial_type > 21;
    protected bool isTutorialTypeLowerThanQ() => sub_tutorial_type < 17;

    /// <summary>A manager without an account yet has nobody to tell.</summary>
    protected void markUnityMiniTutorialSeen(string mini_tutorial_type)
    {
        game.firebaseTracker(mini_tutorial_type.ToUpperInvariant());
        if (game.SignedIn) game.callURL(ApiHelper.markUnityMiniTutorialSeen(mini_tutorial_type));
    }

    protected void updateOnboardingStep(string step_title)
    {
        if (game.SignedIn) game.callURL(ApiHelper.updateOnboardingStep(step_title));
    }
}

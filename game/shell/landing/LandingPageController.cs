namespace Vantrel.Game;

/// <summary>
/// Stands from the first frame until it is known what comes next: the page that the server wants for a manager with an
/// account, the way into the game for others.
/// </summary>
[Template("LandingPage")]
public sealed partial class LandingPageController : BaseController<LandingPageView>
{
    const double TipTime = 3, StarTime = .4;

    protected override void start()
    {
        run(displayStars);
        run(showTips);
        run(checkActveSessionAndProceed);
    }

    async Task checkActveSessionAndProceed()
    {
        animateProgressLoader(80, 1.2f);
        var page_data = game.SignedIn ? await getSiteData() : null;
        await animateProgressLoader(100, .3f).Ended();
        game.runBGMusic(true);
        if (page_data != null) gotoNextPage(page_data);
        else if (game.user_offline_data != null) game.gotoSignupPage();
        else game.gotoLoginPage();
    }

    /// <summary>Who has an account stays here until the server can be reached: his club is there, not behind the login page.</summary>
    async Task<LandingPageData> getSiteData()
    {
        while (true)
        {
            var answer = await Page.Screen!.Result(game.Send(ApiHelper.landingPageLoggedIn("")));
            if (answer.Ok && game.Read<LandingPageData>(answer.Text) is { } page_data) return page_data;
            game.logEventOnServer("NO_INTERNET_PAGE_SEEN");
            await game.showMessagePopup().Left();
            game.logEventOnServer("NO_INTERNET_TRY_AGAIN_CLICKED");
        }
    }

    Tween animateProgressLoader(float percentage_progress, float seconds) =>
        view.Change("Progress", view.Progress, percentage_progress, seconds, value => view.Progress = value, Ease.Linear);

    async Task showTips()
    {
        while (true)
        {
            view.GameTip.Text = AppHelper.getGameTip(game.dice);
            await realSeconds(TipTime);
        }
    }

    async Task displayStars()
    {
        while (true)
        {
            for (int i = game.dice.Between(2, 5); i > 0; i--) blink(game.dice.Pick(view.StarsParent.Children));
            await realSeconds(StarTime);
        }
    }

    void blink(Node star)
    {
        float seconds = .2f + .2f * game.dice.Part();
        star.Scale = .6f + game.dice.Part();
        star.FadeTo(1, seconds / 2);
        star.ScaleTo(star.Scale + .1f, seconds).Then(() => star.FadeTo(0, seconds));
    }
}

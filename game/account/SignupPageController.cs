/*
 * Runs the sign-up form on a SignupDraft that start builds from preferences, dice, offline user
 * details and time zone. start first copies the draft into the view and only then attaches the
 * handlers. After that, each edit goes into the draft first, and ShowClub reads it back to refresh
 * hints, region, country and preview. Typed names also pass through Check, which marks each field
 * as valid or not. Server logging and Firebase tracking run beside this and don't touch the draft.
 */
namespace Vantrel.Game;

/// <summary>Here a new manager founds his club: this file has what he chooses, the other one what becomes of it.</summary>
[Template("SlotSignupPage")]
public sealed partial class SignupPageController : BaseController<SignupView>
{
    /// <summary>
    /// Event names that trackOnce has already sent. The set belongs to this controller, so a new
    /// one sends them again.
    /// </summary>
    readonly HashSet<string> told = [];
    /// <summary>
    /// Null until start has run, so the handlers that use it may only be attached after that.
    /// </summary>
    SignupDraft draft = null!;

    protected override void start()
    {
        draft = new(game.preferences, game.dice, game.user_offline_data?.user_details, game.clock.LocalTimeZone.Id);
        var details = draft.details;
        view.UserName.Hint = draft.fake_user_name;
        (view.UserName.Text, view.TeamName.Text) = (details.user_name, details.team_name);
        // Stored logo numbers start at 1 and choices at 0, so "1" selects choice 0. Text that
        // isn't a whole number makes int.Parse throw.
        view.Logos.Choose(int.Parse(details.logo_number) - SignupView.FirstLogo, tell: false);
        view.Jerseys.Choose(int.Parse(details.selected_jersey_number), tell: false);
        Check();
        // Has to follow the two Choose calls, because the preview takes its logo and jersey from
        // the view's current choices.
        ShowClub();

        // Attached after the texts were filled in, so filling them can't call write.
        view.UserName.Changed = view.TeamName.Changed = _ => write();
        view.SuggestTeamName.Pressed = takeSuggestion;
        view.SelectCountry.Pressed = openCountries;
        view.SelectState.Pressed = showRegionSelectionOptions;
        view.Logos.Changed += selectLogoOption;
        view.Jerseys.Changed += selectJerseyOption;
        view.AllLogos.Pressed = openLogos;
        view.AllJerseys.Pressed = openJerseys;
        view.MusicButton.SwitchesSound(game, () => game.firebaseTracker("SIGNUP_MUTE_CLICKED"));
        view.Bar.BackButton.Pressed = () => game.gotoLoginPage();
        view.NextButton.Pressed = createTeam;

        log("VISITED_SIGNUP_PAGE");
        game.firebaseTracker("ftue", "sign_up_page_seen");
        // A club that is already founded goes straight on to initializeUser, and otherwise the
        // manager can start typing his name.
        if (Founded) run(initializeUser);
        else Page.Screen!.Focus.Set(view.UserName);
    }

    void write()
    {
        (draft.details.user_name, draft.details.team_name) = (view.UserName.Text, view.TeamName.Text);
        draft.keep();
        Check();
        ShowClub();
    }

    /// <summary>Tells what is wrong with the names, but not with one that has only been begun.</summary>
    void Check()
    {
        // A cleaned name of one or two characters shows no error, though Valid can already be
        // false.
        const int begun = 3;
        Check(view.UserName, AppHelper.validateUserName);
        Check(view.TeamName, AppHelper.validateTeamName);

        static void Check(Field field, Func<string, string> validate)
        {
            // Validation sees the cleaned and trimmed name, while the text in the field stays as
            // it was typed.
            string name = AppHelper.removeInvalidChars(field.Text).Trim(), problem = validate(name);
            field.Valid = problem == "";
            field.Error = name.Length < begun ? "" : problem;
        }
    }

    void ShowClub()
    {
        var details = draft.details;
        view.TeamName.Hint = draft.fake_team_name;
        view.SelectCountry.Value = view.SelectCountry.Flag = draft.country.name;
        view.SelectState.Value = details.region_name;
        // A name that is empty or only spaces gives way to the suggested one, so the preview is
        // never nameless because of the field.
        view.Preview.TeamName = details.team_name.Trim() is { Length: > 0 } name ? name : draft.fake_team_name;
        view.Preview.Home = $"{details.region_name}, {draft.country.name}";
        (view.Preview.Logo, view.Preview.Jersey) = (view.Logos.Chosen, view.Jerseys.Chosen);
    }

    void takeSuggestion()
    {
        // A new suggestion is only asked for if the field already holds the current one. The first
        // press therefore fills in the name that was shown as the hint, and the next press moves
        // on.
        if (view.TeamName.Text == draft.fake_team_name) draft.suggestTeamName();
        view.TeamName.Text = draft.fake_team_name;
        write();
    }

    void openCountries()
    {
        log("SIGNUP_COUNTRY_CLICKED");
        var countries = draft.countries;
        // The row index i refers to the list captured here, both for drawing and for the
        // selection.
        Page.Add(new SelectionPopup("Select country", countries.Count, countries.IndexOf(draft.country), (canvas, i, r) =>
        {
            const float flag = 108;
            Flag.Draw(canvas, r.MidX - flag / 2, r.Top + 28, flag, countries[i].name);
            var (name, style) = Texts.Fit(countries[i].name, Letter.SmallName, r.Width - Space.Medium);
            canvas.Text(name, r.MidX, r.Bottom - 34, style, .5f);
        }, i => selectCountryOption(countries[i])));
    }

    void selectCountryOption(Country country)
    {
        log("SIGNUP_COUNTRY_SELECTED");
        // Picking the current country again is logged, but neither tracked nor passed to the
        // draft.
        if (country.id == draft.details.country_id) return;
        trackOnce("SELECTED_COUNTRY");
        draft.selectCountry(country);
        ShowClub();
    }

    void showRegionSelectionOptions()
    {
        game.firebaseTracker("SELECTED_STATE");
        log("SIGNUP_REGION_CLICKED");
        game.showDropDownPopover("Select Region", draft.country.regions, dismiss_allowed: true, i =>
        {
            log("SIGNUP_REGION_SELECTED");
            // The index refers to the regions of the country that is selected when the choice is
            // made.
            draft.selectRegion(draft.country.regions[i]);
            ShowClub();
        });
    }

    void openLogos()
    {
        log("SIGNUP_LOGO_CLICKED");
        // The popup hands its choice to the strip on the form. The draft is written by
        // selectLogoOption, the strip's Changed handler.
        Page.Add(new SelectionPopup("Select logo", view.Logos.Count, view.Logos.Chosen, SignupView.DrawLogo, i => view.Logos.Choose(i)));
    }

    void selectLogoOption(int i)
    {
        // Only the first logo selection is logged, whereas selectJerseyOption logs each one.
        if (trackOnce("SELECTED_LOGO")) log("SIGNUP_LOGO_SELECTED");
        draft.details.logo_number = $"{i + SignupView.FirstLogo}";
        draft.keep();
        ShowClub();
    }

    void openJerseys()
    {
        log("SIGNUP_JERSEY_CLICKED");
        Page.Add(new SelectionPopup("Select team jersey", view.Jerseys.Count, view.Jerseys.Chosen, SignupView.DrawJersey, i => view.Jerseys.Choose(i)));
    }

    void selectJerseyOption(int i)
    {
        log("SIGNUP_JERSEY_SELECTED");
        trackOnce("SELECTED_JERSEY");
        // Stored without an offset, unlike the logo: choice 0 becomes "0", as start expects when
        // it parses it.
        draft.details.selected_jersey_number = $"{i}";
        draft.keep();
        ShowClub();
    }

    void log(string event_type) => game.logEventOnServer(event_type);

    bool trackOnce(string event_name)
    {
        // Add returns false for a name that is already in the set, which makes the check and the
        // marking one step.
        if (!told.Add(event_name)) return false;
        game.firebaseTracker(event_name);
        return true;
    }
}

/*
 * Announces a newly unlocked feature in a popup with a medal, and takes the manager to the
 * feature's page if they accept. Show first drops a Challenger Cup that the home page takes care
 * of, then gets the texts, the medal's look and the route from Describe. It waits for the popup
 * before it reads the answer, because navigation depends on it.
 */
namespace Vantrel.Game;

/// <summary>Introduces competitions and other features that have just been unlocked.</summary>
sealed class UnlockNews : News
{
    /// <summary>
    /// Each type here except Tournaments has its own case in Describe. One added only here would be
    /// announced with the text and route of the tournaments.
    /// </summary>
    protected override string[] Types =>
        [
            PopupKind.Tournaments,
            PopupKind.SpecialTournament,
            PopupKind.ChallengerCup,
            PopupKind.YouthCup,
            PopupKind.FantasyLeague,
            PopupKind.YouthScout,
            PopupKind.WorldClassCoaches,
            PopupKind.PersonalCoach,
        ];

    public override async Task Show(NewsPopupController controller, NewsPopup popup)
    {
        var game = controller.Game;
        // Returns before anything is built or played, so the cup isn't announced twice. The other
        // types skip this check.
        if (popup.Type == PopupKind.ChallengerCup && IsCupShownAtHome(game))
            return;
        var (title, message, icon, color, route) = Describe(popup);
        var view = new AnnouncementView(title, message, AnnouncementView.CreateMedal(icon, color), "Let's go");
        await controller.Show(view, Sounds.CardGreat);
        // Read after the await, when the manager has had the chance to answer. Without acceptance,
        // they stay where they are and the route goes unused.
        if (view.IsAccepted)
            game.Go(route);
    }

    /// <summary>Whether the home page has already shown the Challenger Cup, or is about to.</summary>
    static bool IsCupShownAtHome(GameManager game) =>
        game.Preferences.LastAnnouncedCup != "" || game.Home.NewCup != null;

    /// <summary>
    /// Maps a type to everything that its announcement needs, including the page to open. Only a
    /// special tournament takes its title and message from the popup itself; the other texts are
    /// fixed here. The last case serves PopupKind.Tournaments, the one listed type without a case
    /// of its own, and also catches any unknown type. A special tournament leads to the same page
    /// as that case, but with its own icon and color.
    /// </summary>
    static (string Title, string Message, Icon Icon, SKColor Color, Route Route) Describe(NewsPopup popup) =>
        popup.Type switch
        {
            PopupKind.SpecialTournament => (
                popup.SpecialCupsTitle,
                popup.SpecialCupsDescription,
                Icon.CardsPlaying,
                Palette.Violet,
                new ToTournaments()
            ),
            PopupKind.ChallengerCup => (
                "The Challenger Cup",
                "Clubs from all divisions play for it once a season. How far can we go?",
                Icon.TrophyVariant,
                Palette.Gold,
                new ToChallengerCup()
            ),
            PopupKind.YouthCup => (
                "The Youth Cup",
                "Players under 20 have a cup of their own. Enter yours, or just tip the winners!",
                Icon.Sprout,
                Palette.Green,
                new ToYouthCup()
            ),
            PopupKind.FantasyLeague => (
                "The fantasy league",
                "The best clubs play in the world cup. Pick an eleven from all of them, and score points for how they play!",
                Icon.Earth,
                Palette.Cyan,
                new ToFantasyLeague()
            ),
            PopupKind.YouthScout => (
                "Your youth scout",
                "Each jersey calls up a young player. You already have one, so find the talent of tomorrow!",
                Icon.Binoculars,
                Palette.Cyan,
                new ToScout()
            ),
            PopupKind.WorldClassCoaches => (
                "World-class coaches",
                "Great achievements now earn you the best coach cards there are.",
                Icon.Medal,
                Palette.Violet,
                new ToReputation()
            ),
            PopupKind.PersonalCoach => (
                "Your personal coach",
                "He improves players one at a time, with the cards you win.",
                Icon.AccountTie,
                Palette.Orange,
                new ToPersonalCoach()
            ),
            _ => (
                "Tournaments with prizes",
                "Enter, win, and take home money, coach cards and jerseys.",
                Icon.Tournament,
                Palette.Gold,
                new ToTournaments()
            ),
        };
}

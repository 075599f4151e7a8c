/*
 * Creates pages that already have the answers of a server. The static fields hold these answers,
 * and the methods pair each with the ApiHelper request it belongs to, then return a GamePage for a
 * route. Some also write preferences or seen hints into the page before handing it over. The
 * fields are built once and shared by the pages that use them, so a page that changed one would
 * change it for later pages.
 */
namespace Vantrel.Game;

/// <summary>Sample data for a manager who has filled in all settings, and has sent questions to support.</summary>
static class SampleSettings
{
    /// <summary>
    /// The ids have to fit together: TeamCountryId and the CountryId in UserFields both point to
    /// the one entry in Countries, Id 1.
    /// </summary>
    static readonly SettingsData manager = new()
    {
        CanLogOut = true,
        CanChangeRegion = true,
        CurrentTeamRegionName = "Galway Bay",
        HasAchievementTitles = true,
        CanChangeUserName = true,
        ContactDetails = new() { DiallingCode = "+353", MobileNumber = "85 012 3456" },
        Countries = [new() { Id = 1, Name = "Ireland" }],
        TeamCountryId = 1,
        TeamRegionId = 2,
        UserFields = new()
        {
            FirstName = "Niamh",
            LastName = "Gallagher",
            Email = "niamh.gallagher@harbour-hawks.example.com",
            Gender = "FEMALE",
            City = "Galway",
            College = "Harbour School",
            CountryId = 1,
            AchievementTitle = "Big hitter",
            UserName = "Niamh Gallagher",
        },
        UserPreferenceFields = new() { MailSubscription = 1, AllowFacebookIdRequest = 1 },
    };

    /// <summary>
    /// The newest version comes first, with the higher code. The notes are HTML, once as a list and
    /// once as paragraphs.
    /// </summary>
    static readonly AppUpdatesData updates = new()
    {
        Updates =
        [
            new()
            {
                VersionName = "8.0",
                VersionCode = 300,
                ReleaseNotes =
                    "<ul><li>Roulette matches: the wheel decides every ball</li><li>Your stadium grows before your eyes</li><li>Matches load twice as "
                    + "fast</li></ul>",
            },
            new()
            {
                VersionName = "7.2",
                VersionCode = 283,
                ReleaseNotes = "<p>The personal coach has learnt to teach spin.</p><p>Fewer taps per match.</p>",
            },
        ],
    };

    /// <summary>
    /// Says that more can be loaded, while OpenPage prepares an answer only for
    /// GetAnnouncementList(0).
    /// </summary>
    static readonly AnnouncementPageData announcements = new()
    {
        HasMoreAnnouncements = true,
        Announcements =
        [
            new()
            {
                // Unlike the release notes this is plain text, with a line break and a web address
                // in it.
                DateText = "12 December",
                Content = "The Challenger Cup begins on Friday. Sign up by Thursday evening.\nhttps://vantrel.example",
            },
            new() { DateText = "1 December", Content = "Thank you for a million matches!" },
        ],
    };

    /// <summary>
    /// Both status values, 1 and 2, occur, so a page has to show each kind.
    /// </summary>
    static readonly SupportData questions = new()
    {
        Tickets =
        [
            new()
            {
                Id = 1,
                Status = 1,
                Category = "Training",
                Issue = "Two of my bowlers have stopped learning anything, whatever they train.",
            },
            new()
            {
                Id = 2,
                Status = 2,
                Category = "Finance",
                Issue = "The money for last week's tickets never arrived.",
            },
            new()
            {
                Id = 3,
                Status = 2,
                Category = "F5",
                Issue = "My match ended after three overs.",
            },
        ],
    };

    public static GamePage OpenSettings(params string[] presses) => OpenPage(new ToSettings(), presses);

    /// <summary>Creates the settings page, or one of its popups.</summary>
    public static GamePage OpenPage(Route route, params string[] presses)
    {
        // All three answers are supplied whatever the route, because the same method opens the
        // settings page and its popups.
        var page = new GamePage(
            route,
            (ApiHelper.GetSettings(), manager),
            (ApiHelper.GetAppUpdates(), updates),
            (ApiHelper.GetAnnouncementList(0), announcements)
        )
        {
            Presses = presses,
        };
        // Preferences belong to the page's game, so they can be set only once the page has been
        // constructed.
        page.Game.Preferences.SetString("website", "https://vantrel.example");
        return page;
    }

    public static GamePage OpenSupport() => new(new ToSupport(), (ApiHelper.GetSupportQuestions(), questions));

    public static GamePage OpenRegionChange()
    {
        // One list serves every country, so a change to it would show in all of them.
        List<RegionData> regions =
        [
            new() { Id = 1, Name = "Coast" },
            new() { Id = 2, Name = "Highlands" },
            new() { Id = 3, Name = "Lakes" },
        ];
        // The current region is given by name and has to match one in the list, here the second.
        // Country ids are positions from 0, so the current country, the first, has Id 0.
        return new(
            new ToRegionChange(Flag.Countries.First(), "Highlands"),
            (
                ApiHelper.GetChangeRegionPopupData(),
                new RegionChangeData
                {
                    CanChangeRegion = true,
                    CountriesData =
                    [
                        .. Flag.Countries.Select(
                            (country, i) =>
                                new Country
                                {
                                    Id = i,
                                    Name = country,
                                    Regions = regions,
                                }
                        ),
                    ],
                }
            )
        );
    }

    /// <summary>
    /// Creates a page for a server that provides links to all of its websites. The manager has already opened one of
    /// them.
    /// </summary>
    public static GamePage OpenWithWebsites(Route route)
    {
        // Only the key of Website is marked as seen; the other places still count as unopened.
        var page = new GamePage(route) { SeenHints = [WebPage.RewardedKey(WebPage.Website)] };
        // Each place gets its own address, with its name at the end, so the links can be told
        // apart.
        foreach (string place in WebPage.All)
            page.Game.Preferences.SetString(place, "https://fans.example/" + place);
        return page;
    }
}

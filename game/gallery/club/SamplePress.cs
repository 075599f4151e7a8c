/*
 * Builds two pages from fixed press releases: the office with the whole list, and one release
 * opened on its own. Both hand GamePage a route together with pairs of an API request and the data
 * that answers it. The office copies the array into a new list, but the PressRelease objects in it
 * are the same ones, so a change to one would show on both pages.
 */
namespace Vantrel.Game;

/// <summary>Sample data for the press office and a press release.</summary>
static class SamplePress
{
    /// <summary>
    /// Order matters: Release takes the entry at index 0, the one that has Content.
    /// </summary>
    static readonly PressRelease[] releases =
    [
        new()
        {
            Id = 1,
            DateText = "Wed 23 Dec",
            Title = "Hawks fly into the semi-final",
            Content =
                "It came down to the last ball. With three needed and the crowd on its feet, Arjun Mehra found the gap at midwicket, "
                + "and Harbour Oval has not been quiet since.\n\n“We practised that all week,” says manager Niamh Doyle. “Nobody believed us, and that is "
                + "how we like it.”\n\nThe club thanks the 11,904 who came, sang, and stayed to help with the covers.",
        },
        new()
        {
            Id = 2,
            DateText = "Sat 19 Dec",
            Title = "Owen Pritchard stays until the end of next season",
        },
        new()
        {
            Id = 3,
            DateText = "Mon 14 Dec",
            Title = "2,000 new seats at the pavilion end, and better tea for everybody who sits there",
        },
        new()
        {
            Id = 4,
            DateText = "Tue 8 Dec",
            Title = "নতুন স্পিনার আসছেন",
        },
    ];

    /// <summary>
    /// If presses is left out, it is an empty array, not null.
    /// </summary>
    public static GamePage OpenOffice(params string[] presses) =>
        new(
            new ToPressOffice(),
            (ApiHelper.GetClubDesign(), new ClubDesignData { ShirtType = 4, ClubLogoUrl = "logo_0" }),
            (ApiHelper.GetPressReleases(0), new PressReleaseData { PressReleasesList = [.. releases] })
        )
        {
            Presses = presses,
            Manager = SampleShop.CreateMember(days: 143),
        };

    /// <summary>
    /// The 1 in the route has to stay equal to the Id of releases[0].
    /// </summary>
    public static GamePage Release =>
        new(
            new ToPressRelease(1),
            (
                ApiHelper.GetPressRelease(0),
                new PressReleaseData
                {
                    PressRelease = releases[0],
                    Team = new() { Id = 204, Name = Sample.Hawks.Name },
                }
            )
        );
}

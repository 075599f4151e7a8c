/*
 * Connects the API calls for shirts and press releases to their handlers. Reading goes through a
 * check for blocks and then CreateCard, which the list and the single story share. Writing goes
 * through RequireMembership first, and then to World.Clubs or World.PressOffice, which holds the
 * rules for stories.
 */
namespace Vantrel.Server;

/// <summary>
/// The operations for a club's shirt and press releases. Only members can change them, but all managers can read the
/// press.
/// </summary>
sealed class PressEndpoints : Endpoints
{
    /// <summary>Dates less than this many seconds ago are written without the year.</summary>
    const int RecentTime = 300 * 24 * 3600;

    public PressEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetClubDesign)
            .To(manager => new() { ShirtType = ClubOf(manager).ShirtType, ClubLogoUrl = ClubOf(manager).Logo });
        Map(ApiHelper.SaveShirtType).To(ChangeShirt);
        Map(ApiHelper.GetPressReleases).To(ShowStories);
        Map(ApiHelper.GetPressRelease).To(ShowStory);
        Map(ApiHelper.CreatePressRelease).To(Publish);
        // Find refuses a story that is missing or hidden, so Report never receives one.
        Map(ApiHelper.ReportPressRelease)
            .To(
                (manager, id) =>
                    RespondAfter(
                        () => World.PressOffice.Report(manager, World.PressOffice.Find(id)),
                        PublicTexts.ReportedMessage
                    )
            );
    }

    ApiResponse ChangeShirt(Manager manager, int shirt)
    {
        RequireMembership(manager);
        // Valid shirts run from 0 to ShirtCount - 1. Without this check, any number a client sends
        // would be stored.
        if (shirt is < 0 or >= ComputerClubs.ShirtCount)
            throw new Refusal("There is no such shirt.");
        // The shirt is set on the object that Edit returns, the same way PressOffice changes a
        // stored story.
        World.Clubs.Edit(ClubOf(manager)).ShirtType = shirt;
        return new();
    }

    PressReleaseData ShowStories(Manager manager, int clubId)
    {
        var club = FindClub(clubId);
        // Nothing is returned from this call, so it has to throw to keep the stories from a
        // blocked manager.
        World.Blocks.EnsureNotBlocked(manager, World.Managers[club.ManagerId]);
        return new()
        {
            PressReleasesList = [.. World.PressOffice.StoriesOf(club).Select(CreateCard)],
            Team = TeamCards.Create(club, World),
        };
    }

    PressReleaseData ShowStory(Manager manager, int id)
    {
        var story = World.PressOffice.Find(id);
        // Uses the manager stored with the story, whereas ShowStories uses the one who runs the
        // club now.
        World.Blocks.EnsureNotBlocked(manager, World.Managers[story.ManagerId]);
        return new() { PressRelease = CreateCard(story), Team = TeamCards.Create(World.Clubs[story.ClubId], World) };
    }

    ApiResponse Publish(Manager manager, string title, string text)
    {
        // Precedes the call to the press office, whose own checks cover the text and the daily
        // limit but not membership.
        RequireMembership(manager);
        World.PressOffice.Publish(manager, title, text);
        return new() { Message = "It's in the papers!" };
    }

    PressRelease CreateCard(PressStory story)
    {
        // At 299 days the date has a weekday and no year, and from 300 days on it has the year
        // instead.
        bool isRecent = World.Clock.Unix - story.At < RecentTime;
        return new()
        {
            Id = story.Id,
            Title = story.Title,
            Content = story.Text,
            DateText = World.Clock.DateOf(story.At, isRecent ? "ddd d MMM" : "d MMM yyyy"),
        };
    }
}

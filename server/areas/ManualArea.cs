/*
 * Serves fixed texts: the sections of the manual with their questions, the news about updates, and
 * the announcements. All of it comes from GameManual and News and is the same for each manager, so
 * the handlers drop the manager they are given. Only the announcements are split into pages.
 */
namespace Vantrel.Server;

/// <summary>What managers can read about the game: its manual and its news.</summary>
sealed class ManualArea : Area
{
    const int AnnouncementsOfAPage = 10;

    public ManualArea(World world) : base(world)
    {
        On(ApiHelper.getGameManualData, () => new GameManualData { categories = [.. GameManual.Sections.Select(Write)] });
        On<int>(ApiHelper.getGameManualCategoryData, (manager, id) => Read(id));
        On(ApiHelper.GetAppUpdates, () => new AppUpdatesData { updates = [.. News.Updates] });
        On<int>(ApiHelper.getAnnouncementList, (manager, offset) => Announcements(offset));
    }

    static GameManualCategoryData Read(int id)
    {
        var section = GameManual.Sections.FirstOrDefault(section => section.Id == id) ?? throw new Refusal("The manual has nothing about this yet.");
        // Question ids are made from the section and the position: the second question of section
        // 3 gets 301. They stay distinct as long as no section has more than 100 questions.
        return new()
        {
            category = Write(section),
            categories = [.. GameManual.Sections.Select(Write)],
            questions = [.. section.Questions.Select((entry, i) => new GameManualQuestion { id = 100 * id + i, question = entry.Question, answer = entry.Answer })],
        };
    }

    /// <summary>
    /// With 25 announcements, offset 10 has more to follow, as 15 exceeds 10; offset 20 shows the
    /// last five and has not.
    /// </summary>
    static AnnouncementPageData Announcements(int offset) => new()
    {
        announcements = [.. News.Announcements.Skip(offset).Take(AnnouncementsOfAPage)],
        has_more_announcments = News.Announcements.Length - AnnouncementsOfAPage > offset,
    };

    static GameManualCategory Write(ManualSection section) => new() { id = section.Id, name = section.Name, icon_name = section.Icon };
}

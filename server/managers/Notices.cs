namespace Vantrel.Server;

/// <summary>What managers find in their inbox.</summary>
sealed class Notices(World world)
{
    const int KeptOfAManager = 50;

    /// <summary>Newest first.</summary>
    public List<Notice> Of(Manager manager) => [.. world.Inbox.Where(notice => notice.ManagerId == manager.id).Reverse()];

    /// <param name="page">The template to which the notice leads.</param>
    /// <param name="id">What that page is to show.</param>
    public void Tell(Club club, string message, string page = "", int id = 0)
    {
        if (!world.IsManaged(club.id)) return;
        var manager = world.Managers[club.ManagerId];
        world.Inbox.Add(new() { ManagerId = manager.id, Message = message, Page = page, PageId = id, At = world.Now });
        if (Of(manager) is { Count: > KeptOfAManager } all) world.Inbox.Remove(all[^1]);
    }
}

sealed class Notice : Entity
{
    public int ManagerId;
    public string Message = "";
    public string Page = "";
    public int PageId;

    /// <summary>On the world's clock.</summary>
    public long At;
    public bool IsRead;
}

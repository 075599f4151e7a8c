namespace Vantrel.Server;

/// <summary>Signing up, in and out.</summary>
sealed class SessionArea : Area
{
    public SessionArea(World world) : base(world)
    {
        On(ApiHelper.logout, manager =>
        {
            Session.Close(world.Managers.Change(manager), call.Query["auth_token"]);
            call.Manager = null;
            return new();
        });
    }
}

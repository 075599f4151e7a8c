namespace Vantrel.Core;

public static class UnixTime
{
    extension(TimeProvider clock)
    {
        /// <summary>The seconds since 1970.</summary>
        public long UnixSeconds => clock.GetUtcNow().ToUnixTimeSeconds();
    }
}

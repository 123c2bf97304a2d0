using System.Text;
using System.Text.Json;

namespace Twinsight.Game;

/// <summary>Loads the list of daily levels that is shipped with the program.</summary>
public sealed class DailyJsonDownloadController(PriorityLoadManager downloadQueue, DailyContent content, DailyProgressManager days)
{
    // The file never changes, but reading it from the disk may fail once.
    private const int MaxTries = 3, TimeOut = 5;

    private static readonly Uid ListFile = new("dc_json", "dc_json", DataTypes.DcJson);

    private int _tries;

    public void Initialize() => LoadLocalDcJson();

    private void LoadLocalDcJson() => downloadQueue.AddForce(
        ListFile, false, null, null, (uid, answer) => _ = Take(answer.Body),
        static (_, e) => Log.Error($"[DcJson] Error download : {e.Message}"),
        DownloadSource.StreamingAssetData, TimeOut);

    private async Task Take(byte[] list)
    {
        try
        {
            // The list covers a whole year, so parse it on a background thread.
            content.DailyLevels = await App.Current.Workers.RunAsync(() => DailyLevels.Parse(Encoding.UTF8.GetString(list)));
            days.ManualInitialize();
        }
        catch (JsonException e)
        {
            Log.Error($"[DcJson] Error : {e.Message}");
            if (++_tries < MaxTries) LoadLocalDcJson();
        }
    }
}

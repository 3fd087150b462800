namespace Game;

/// <summary>Holds the system data and the three save slots in memory, and saves each record separately.</summary>
public sealed class SaveDataManager : SingletonMonoBehaviour<SaveDataManager>
{
    public const int SaveSlotCount = 3;

    /// <summary>AES key and IV, 16 characters each. Changing them makes existing saves unreadable.</summary>
    public string _Key = "a thread of iron", _IV = "six lamps, lit..";

    const string SystemDataKey = "SystemDataKey";
    const string SystemDataChecksumKey = "SystemDataChecksumKey";
    const string UserDataKey = "UserDataKey";
    const string UserDataChecksumKey = "UserDataChecksumKey";

    public UserData[] UserDataList { get; } = [.. Enumerable.Range(0, SaveSlotCount).Select(_ => new UserData())];
    public SystemData SystemData { get; } = new();

    /// <summary>The keys of the records that could not be read and have not been replaced since.</summary>
    readonly HashSet<string> _damagedKeys = [];

    /// <summary>The index of the active slot, or -1 for none.</summary>
    public int CurrentSaveSlot { get; set; } = -1;

    /// <summary>Every record was loaded without a failure.</summary>
    public bool IsDataReady { get; private set; }

    public SystemData GetSystemData() => SystemData;
    public UserData GetUserData(int slot) => UserDataList[slot];
    public UserData? GetCurrentUserData() => CurrentSaveSlot < 0 ? null : UserDataList[CurrentSaveSlot];
    public void SetCurrentSaveSlot(int slot) => CurrentSaveSlot = slot;
    public bool IsDamaged(int slot) => _damagedKeys.Contains(UserDataKey + slot);

    /// <summary>The slot that was saved last.</summary>
    public UserData GetLastUserData() => UserDataList.MaxBy(static slot => slot.SaveDataTime)!;

    protected override void Start() => LoadAllSaveData();

    /// <summary>Loads all records unless they are loaded already. Returns true if one failed.</summary>
    public bool LoadAllSaveData()
    {
        if (IsDataReady) return false;
        IsDataReady = Load(SystemData, SystemDataKey, SystemDataChecksumKey);
        for (var slot = 0; slot < SaveSlotCount; slot++)
            IsDataReady &= Load(UserDataList[slot], UserDataKey + slot, UserDataChecksumKey + slot);
        ReportDamage();
        return !IsDataReady;
    }

    /// <summary>Saves without waiting for the disk. A failed write is retried by the next save.</summary>
    public bool SaveSystemData()
    {
        if (!WriteToStore(SystemData, SystemDataKey, SystemDataChecksumKey)) return false;
        Store.Current.Save();
        return true;
    }

    /// <summary>Saves the active slot and waits for the disk. Returns false if that failed.</summary>
    public bool SaveCurrentUserData()
    {
        if (GetCurrentUserData() is not { } slot) return false;
        slot.SaveDataTime = Device.UtcNow.ToFileTimeUtc();
        if (SystemData.LastDataDeleted)
        {
            // From now on this is the slot that was played last.
            SystemData.LastDataDeleted = false;
            WriteToStore(SystemData, SystemDataKey, SystemDataChecksumKey);
        }
        return WriteToStore(slot, UserDataKey + CurrentSaveSlot, UserDataChecksumKey + CurrentSaveSlot)
            && Store.Current.SaveAndWait(isPlaying: true);
    }

    public void DeleteSaveData(int dataNo)
    {
        if (dataNo == GetLastUserData().SaveSlotNo) SystemData.LastDataDeleted = true;
        SaveSystemData();
        Store.Current.Delete(UserDataKey + dataNo);
        Store.Current.Delete(UserDataChecksumKey + dataNo);
        Store.Current.SaveAndWait(isPlaying: true);
        UserDataList[dataNo] = new UserData();
        Log.Info($"データ{dataNo + 1}を削除しました");
    }

    /// <summary>Returns false for a corrupt record. The data then keeps its values and the stored text is backed up.</summary>
    bool Load(SaveData data, string keyData, string keyChecksum)
    {
        var text = Store.Current.Get(keyData);
        var checksum = Store.Current.Get(keyChecksum);
        if (text == null || checksum == null)
        {
            Log.Info("ロードできるデータがありません");
            if (text != null) BackUpCorrupt(keyData, text);
            return true;
        }
        if (checksum != SaveCodec.Checksum(text))
        {
            Log.Warning("チェックサムが一致しません、データが破損している可能性があります");
            BackUpCorrupt(keyData, text);
            return false;
        }
        try
        {
            data.OnDeserialize(new SaveCodec(_Key, _IV).Read(text, data.GetType()));
            return true;
        }
        catch (Exception error)
        {
            Log.Error(error);
            BackUpCorrupt(keyData, text);
            return false;
        }
    }

    /// <summary>The next save overwrites the record, so keep a copy for recovery.</summary>
    void BackUpCorrupt(string key, string text)
    {
        _damagedKeys.Add(key);
        var backupKey = $"{key}.Damaged.{SaveCodec.Checksum(text)}";
        Store.Current.Set(backupKey, text);
        FailureReport.Current.Add($"The saved record {key} is damaged; a copy is kept as {backupKey}.");
    }

    void ReportDamage()
    {
        var damagedGames = Enumerable.Range(0, SaveSlotCount).Count(IsDamaged);
        if (_damagedKeys.Contains(SystemDataKey)) Report(StorageTrouble.Kind.OptionsDamaged);
        if (damagedGames > 0) Report(damagedGames == 1 ? StorageTrouble.Kind.GameDamaged : StorageTrouble.Kind.GamesDamaged);
    }

    static void Report(StorageTrouble.Kind trouble) =>
        FailureReport.Current.StorageTroubles.Enqueue(new(trouble, Store.Current.FilePath));

    bool WriteToStore(SaveData data, string keyData, string keyChecksum)
    {
        try
        {
            var text = new SaveCodec(_Key, _IV).Write(data);
            Store.Current.Set(keyData, text);
            Store.Current.Set(keyChecksum, SaveCodec.Checksum(text));
            _damagedKeys.Remove(keyData);
            return true;
        }
        catch (Exception error)
        {
            Log.Error(error);
            Report(StorageTrouble.Kind.NotSaved);
            return false;
        }
    }
}

@rem Starts the packing tool. QVRDataPacker expects a program with this name.
@dotnet "%~dp0Twinsight.Studio.dll" package %*
